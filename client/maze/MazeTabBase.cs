namespace Town;

/// <summary>A page of the maze's window.</summary>
public class MazeTabBase : ListeningComponent
{
    public virtual void OnViewShow() { }

    public virtual void OnViewHide() { }
}
