namespace Town;

/// <summary>A bubble beside something that was tapped in one of the guild's windows. A tap elsewhere closes it.</summary>
public abstract class GuildTips : Component
{
    public Node mask, root, bubble;

    protected override void OnCreated() => mask.Closes(Hide);

    public void Hide() => Node.SetActive(false);

    protected void OpenAbove(Node thing) => Open(thing.ToWorld(new(0, thing.Rect.Area.Max.Y, 0)));

    protected void Open(Vector3 at)
    {
        Node.SetActive(true);
        Layouts.Run(); // a node that was just switched on isn't laid out yet
        root.Position = at;
        bubble.KeepOnScreen();
        root.Grow();
    }
}
