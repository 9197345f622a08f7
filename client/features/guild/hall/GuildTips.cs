namespace Town;

/// <summary>A bubble beside something that was tapped. It lives in the windows of the guild; a tap beside it closes it.</summary>
public abstract class GuildTips : Component
{
    public Node mask, root;

    protected override void OnCreated() => mask.TakesAway(Hide);

    public void Hide() => Node.SetActive(false);

    protected void Open(Vector3 at)
    {
        Node.SetActive(true);
        Layouts.Run(); // what opens has no place yet
        root.Position = at;
        root.Children[0].Children[0].KeepOnScreen();
        root.Grow();
    }
}
