namespace Town;

// A ship slides through her berth: one movement at a time, and none outlasts the window.
public partial class FreighterOrderItem
{
    /// <summary>To be loaded from the left, to unload back there, to sea on the right, home from there.</summary>
    public enum Way { Out, In, Depart, Arrive }

    static readonly Vector3 Back = new(-1, 1, 1);

    /// <summary>How far away nobody sees her any more.</summary>
    public int delta_x = 1550;

    /// <summary>She moves, and nobody can take anything off her.</summary>
    public bool isPlayAnim { get; private set; }

    int _move;

    /// <summary>Whatever moved when the window closed is in its place.</summary>
    public void Moor()
    {
        _move++;
        isPlayAnim = false;
        Tweens.Kill(obj_ship_root);
        obj_ship_root.LocalPosition = obj_ship_root.LocalPosition with { X = 0 };
    }

    /// <summary>False when another movement was under way, or the window has closed meanwhile.</summary>
    public async Task<bool> Move(Way way, int milliseconds)
    {
        if (isPlayAnim || !Node.Active) return false;
        isPlayAnim = true;
        int move = ++_move;
        bool comes = way is Way.Out or Way.Arrive;
        int far = way is Way.Out or Way.In ? -delta_x : delta_x;
        obj_ship_root.SetActive(true);
        SetShipDirection(forward: way is Way.Out or Way.Depart);
        if (comes) obj_ship_root.LocalPosition = obj_ship_root.LocalPosition with { X = far };
        obj_ship_root.LocalMoveX(comes ? 0 : far, milliseconds / 1000f).SetEase(comes ? Ease.OutSine : Ease.InSine);
        await ZOZire.Delay(milliseconds);
        if (!this.Exists() || move != _move) return false;
        isPlayAnim = false;
        if (!comes)
        {
            Tweens.Kill(obj_ship_root);
            obj_ship_root.SetActive(false);
            obj_ship_root.LocalPosition = obj_ship_root.LocalPosition with { X = 0 };
        }
        return true;
    }

    /// <summary>Both halves turn round; the crates between them stay as they are.</summary>
    public void SetShipDirection(bool forward)
    {
        foreach (var half in (Node?[])[cur_ship_back, cur_ship_front]) half?.LocalScale = forward ? Vector3.One : Back;
    }
}
