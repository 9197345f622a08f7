namespace Town;

/// <summary>A page of the maze's goals, drawn as a patch of a quilt: its border stays in sight when others lie on it.</summary>
public sealed class MazePage : Component
{
    public Image ground;

    /// <summary>Fades in while the ground fades out.</summary>
    public Image next;
    public Text number;
    public Node done;

    public void Set(Sprite? picture, bool isDone)
    {
        ground.Sprite = picture;
        done.SetActive(isDone);
        Fade(picture, 0);
    }

    public void Fade(Sprite? picture, float share)
    {
        next.Sprite = picture;
        ground.Color = ground.Color with { A = 1 - share };
        next.Color = next.Color with { A = share };
    }
}
