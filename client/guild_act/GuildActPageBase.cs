namespace Town;

/// <summary>A page of the contest's window.</summary>
public abstract class GuildActPageBase : PageBase;
