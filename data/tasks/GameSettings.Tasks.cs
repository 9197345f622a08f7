namespace Town;

// What people ask for.
public partial class GameSettings
{
    /// <summary>The task after which people come from time to time and need something: by then players know orders.</summary>
    public string NpcTaskOpenTaskMainId => Text("account.npcTaskOpenTaskMainId") ?? "";
}
