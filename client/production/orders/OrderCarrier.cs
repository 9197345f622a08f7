/*
 * Plays a delivery as a chain of timed steps: one actor walks off, fades out, reappears at another
 * point and walks back. Each step waits a fixed time instead of asking whether the walk has
 * arrived, so the times must fit the distances and SPEED. Nothing happens unless the setting holds
 * exactly six numbers and the actor is on the map.
 */
namespace Town;

/// <summary>The carrier, who takes away what was delivered and comes back with empty hands. Each delivery starts the walk again.</summary>
static class OrderCarrier
{
    const float SPEED = 7, FADE = 0.6f;
    /// <summary>
    /// UNSEEN has to outlast FADE: 800 ms against 600 ms leaves him invisible for 200 ms before he
    /// jumps to the way back.
    /// </summary>
    const int AWAY = 4600, UNSEEN = 800, BACK = 6000; // milliseconds

    static int _walks;

    public static async Task SetOff()
    {
        int person = Settings.OrderCarrier;
        if (Settings.OrderCarrierWay is not [var x, var y, var farX, var farY, var backX, var backY])
            return;
        if (MapManager.Instance.GetActorObjectData(person)?.mBaseGameObject is not ActorGameObject carrier) return;
        int walk = ++_walks;
        carrier.Move(new(x, y), new(farX, farY), SPEED, force_move: true, ActorAnimWalkTypeEnum.Walk2);
        if (!await StaysFor(AWAY)) return;
        carrier.StartRoutine(carrier.TweenSpriteAlphaCoroutine(1, 0, FADE));
        if (!await StaysFor(UNSEEN)) return;
        carrier.Move(new(backX, backY), new(x, y), SPEED, force_move: true, ActorAnimWalkTypeEnum.Walk);
        carrier.StartRoutine(carrier.TweenSpriteAlphaCoroutine(0, 1, FADE));
        if (await StaysFor(BACK)) carrier.SetFacingDir(is_left: true);

        async Task<bool> StaysFor(int milliseconds)
        {
            // A later SetOff raises _walks, so after its next wait the earlier call finds its
            // number outdated and stops.
            await Delay(milliseconds);
            return carrier.Exists() && walk == _walks;
        }
    }
}
