namespace Town;

// How a ship slides in and out of its berth: one movement at a time, and none outlasts the window.
public partial class FreighterOrderItem
{
    /// <summary>In from the left to be loaded, back there to unload, out to sea on the right, and home from there.</summary>
    public enum Way { Out, In, Depart, Arrive }

    static readonly Vector3 Back = new(-1, 1, 1);

    /// <summary>How far from its berth a ship is out of sight.</summary>
    public int delta_x = 1550;

    /// <summary>Whether the ship is moving; meanwhile its crates can't be emptied.</summary>
    public bool isPlayAnim { get; private set; }

    /// <summary>Puts the ship into its place, even if it was moving when the window closed.</summary>
    public void Moor()
    {
        StopWaiting();
        Tweens.Kill(obj_ship_root);
        obj_ship_root.LocalPosition = obj_ship_root.LocalPosition with { X = 0 };
    }

    /// <summary>Moves the ship. False if it was moving already.</summary>
    public async Task<bool> Move(Way way, int milliseconds)
    {
        if (isPlayAnim || !Node.Active) return false;
        using var moving = Meanwhile.On(on => isPlayAnim = on);
        bool comes = way is Way.Out or Way.Arrive;
        int far = way is Way.Out or Way.In ? -delta_x : delta_x;
        obj_ship_root.SetActive(true);
        SetShipDirection(forward: way is Way.Out or Way.Depart);
        if (comes) obj_ship_root.LocalPosition = obj_ship_root.LocalPosition with { X = far };
        obj_ship_root.LocalMoveX(comes ? 0 : far, milliseconds / 1000f).SetEase(comes ? Ease.OutSine : Ease.InSine);
        await Here(Delay(milliseconds));
        if (!comes)
        {
            Tweens.Kill(obj_ship_root);
            obj_ship_root.SetActive(false);
            obj_ship_root.LocalPosition = obj_ship_root.LocalPosition with { X = 0 };
        }
        return true;
    }

    /// <summary>Turns both halves of the ship. The crates between them stay as they are.</summary>
    public void SetShipDirection(bool forward)
    {
        foreach (var half in (Node?[])[cur_ship_back, cur_ship_front]) half?.LocalScale = forward ? Vector3.One : Back;
    }
}
