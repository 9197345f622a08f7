/*
 * Shows one place of a jigsaw and judges the piece on it by comparing two numbers that SetData
 * stores: the piece that lies there and the one that belongs there. CanDrop and PlayDropAnim
 * depend on them, so SetData has to run with the new piece before the drop is played.
 */
namespace Town;

/// <summary>A place on the board, and the piece that lies on it.</summary>
public sealed class PictureItem : Component
{
    static readonly Color Wrong = new(0.6f, 0.6f, 0.6f, 1);

    public Image imageBg;

    /// <summary>The edge of an empty place.</summary>
    public Node imageBd;

    /// <summary>Shown while a piece is held over the place.</summary>
    public Node imageFg;
    public Node imageRight;

    int _fragment, _own;

    /// <summary>
    /// Only the right piece locks its place: where 3 belongs, 3 can't be covered, but 5 or 0, an
    /// empty place, can.
    /// </summary>
    public bool CanDrop => _fragment != _own || _own == 0;

    /// <param name="own">The piece that belongs here.</param>
    public void SetData(int fragment, Sprite? sprite, int own)
    {
        _fragment = fragment;
        _own = own;
        imageBg.Sprite = sprite;
        imageBg.Node.SetActive(sprite is not null);
        imageBg.Color = fragment == own ? Color.White : Wrong;
        imageBd.SetActive(sprite is null);
        imageFg.SetActive(false);
        imageRight.SetActive(false);
    }

    public bool IsUnder(Vector3 point)
    {
        var at = Node.ToLocal(point);
        var (min, max) = Node.Rect.Area;
        // The upper bounds are left out, so a point on the border of two adjoining places belongs
        // to one of them.
        return at.X >= min.X && at.X < max.X && at.Y >= min.Y && at.Y < max.Y;
    }

    public void SetSelect(bool isSelected) => imageFg.SetActive(isSelected);

    public void PlayForbidAnim()
    {
        Tweens.Kill(imageBg.Node);
        imageBg.Node.LocalAngles = default;
        imageBg.Node.PunchRotation(new(0, 0, 3), 0.3f);
    }

    public void PlayDropAnim()
    {
        bool isRight = _fragment == _own;
        Tweens.Kill(imageBg.Node);
        // A punch that is killed halfway would leave the piece tilted or swollen.
        imageBg.Node.LocalAngles = default;
        imageBg.Node.LocalScale = Vector3.One;
        if (isRight) imageBg.Node.PunchScale(new(0.12f), 0.35f);
        else imageBg.Node.PunchRotation(new(0, 0, 4), 0.35f);
        SoundManager.Instance.PlayEffect(isRight ? "item_finish" : "place");
        imageRight.SetActive(isRight);
        if (isRight) Tweens.Call(Node, 1.2f, () => imageRight.SetActive(false));
    }
}
