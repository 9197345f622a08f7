namespace Town.Tests;

/// <summary>Base of tests that begin in the middle of a dream.</summary>
public abstract class GuildMineTest : GameTest
{
    protected GuildMineTest(string ticket, int map) : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter(ticket);
        LoadMap(map);
        Until(static () => !GUIManager.Instance.IsBusy);
    }

    protected void Finish(Task task) => Until(() => task.IsCompleted, 60);
}
