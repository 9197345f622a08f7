namespace Town;

/// <summary>A window that only makes sense for members of a guild: it closes when the player leaves theirs.</summary>
interface IForMembers;

/// <summary>A window that shows what changes in the guild. One that closes must not stop the news for the others.</summary>
interface IGuildNews;
