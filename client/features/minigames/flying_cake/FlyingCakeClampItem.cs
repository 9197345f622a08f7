namespace Town;

/// <summary>The crane of the stacking game, two oven mitts: it swings above the tower, holds the next layer, and lets go.
/// It moves in steps of a sixtieth of a second, so that the game is the same at every frame rate.</summary>
public sealed class FlyingCakeClampItem : Component
{
    const float STEP = 1 / 60f, GRIP = 0.2f;

    /// <summary>Speeds in degrees per step, and angles in degrees.</summary>
    const float init_speed = 1.2f, incremental_speed = 0.03f, max_angle = 30, open_angle = 14;

    public Node left_clamp, right_clamp, block_parent;

    float speed, _step, _left;
    bool is_stop, _isSwinging;

    static float Turned(Node node) => node.LocalAngles.Z is > 180 and var angle ? angle - 360 : node.LocalAngles.Z;

    public void Init()
    {
        foreach (var part in (Node[])[left_clamp, right_clamp, Node])
        {
            Tweens.Kill(part);
            part.LocalAngles = default;
        }
        speed = _step = init_speed;
        _left = 0;
        is_stop = _isSwinging = false;
    }

    public void PalySwingAnimation(bool is_play) => _isSwinging = is_play;

    protected override void Update()
    {
        if (!_isSwinging || is_stop) return;
        for (_left += Clock.Delta; _left > STEP / 2; _left -= STEP)
        {
            float angle = Turned(Node);
            if (angle >= max_angle) _step = -speed;
            else if (angle <= -max_angle) _step = speed;
            Node.LocalAngles = new(0, 0, angle + _step);
        }
    }

    /// <summary>Opens the mitts to drop the layer. With each one, they swing a little faster afterwards.</summary>
    public void PutDown(Action call_back)
    {
        speed += incremental_speed;
        is_stop = true;
        left_clamp.LocalRotate(new(0, 0, -open_angle), GRIP);
        right_clamp.LocalRotate(new(0, 0, open_angle), GRIP).OnComplete(call_back);
    }

    public void Reset(Node item)
    {
        item.SetParent(block_parent, keepPlace: false);
        item.LocalPosition = default;
        item.LocalAngles = default;
        left_clamp.LocalRotate(default, GRIP);
        right_clamp.LocalRotate(default, GRIP).OnComplete(() => is_stop = false);
    }
}
