namespace Town;

/// <summary>A window that only makes sense for members of a guild: it closes when the player leaves theirs.</summary>
interface IForMembers;

/// <summary>A window that shows what changes in the guild. The server sends that as long as one of these is open.</summary>
interface IGuildNews;
