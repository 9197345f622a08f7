/*
 * Runs a shot from the check of its cost to its result. Hunting turns away a shot while _isPause
 * is false, asks the server, then turns the wheel to the field that matches the damage in the
 * reply. When the wheel stops, Result shows the damage and, if the target is dead, has the map
 * replace it. A shot without a usable reply ends in Hunting, which resets _isPause and
 * huntingBuildingId itself.
 */
namespace Town;

// A shot: the wheel turns to what it does, then one sees it done.
public sealed partial class TargetingView
{
    public async Task Hunting(bool useLuckItem)
    {
        if (!_isPause || m_building_data is not { } target || Row is not { } row) return;
        // A lucky item makes up for missing stamina, but not while InDreams is true.
        if (InDreams ? Power < CostOf(row) : Power < row.huntingCost && !useLuckItem)
        {
            BuyPower();
            return;
        }
        _isPause = false;
        ZOZire.moduleMap.huntingBuildingId = target.id;
        int left = MapManager.Instance.GetGameObjectData(target.id)?.LeftCost ?? -1;
        string mapId = ZOZire.moduleMap.curMapId;
        var reply = await ZOZire.moduleMap.MapHunting(target.id, useLuckItem);
        if (reply is not { damage: > 0 } || !this.Exists())
        {
            _isPause = true;
            ZOZire.moduleMap.huntingBuildingId = 0;
            return;
        }
        // A damage that is not on the wheel gives -1, which becomes field 0. If several fields
        // have the same damage, the last one is taken.
        nextHurtIdx = Math.Max(Array.LastIndexOf(_damages, reply.damage), 0);
        LightUp(-1);
        if (isFinishAni) CheckPowerAni();
        SoundManager.Instance.PlayEffect("wheel_spin");
        // Not the window's tween: whoever closes it must still see the target go.
        float angle = _cyclesNum * 360 + 360 / Math.Max(hurts.Length, 1) * nextHurtIdx;
        // Starting from 0, the wheel makes its full turns and then goes on to the field: with 6
        // fields and index 2, another 120 degrees.
        turntable.LocalAngles = default;
        Tweens.Progress(null, _duration, share =>
        {
            if (turntable.Exists()) turntable.LocalAngles = new(0, 0, angle * share);
        }).SetEase(Ease.OutQuad).OnComplete(() => Result(reply, target, left, mapId).Forget());
    }

    /// <summary>The player has brought it in person; what it costs sinks away where it was let go.</summary>
    public void Feed(Vector3 place)
    {
        const int PEP = 3;
        // Tested before Hunting, which clears _isPause ahead of its first await; afterwards the
        // icons would not appear.
        if (_isPause && Row is { } row && Power >= CostOf(row)) surface.SetIcons(PEP, place);
        Hunting(false).Forget();
    }

    async Task Result(RespHunting reply, BaseGameObjectData target, int left, string mapId)
    {
        var live = target.mBaseGameObject;
        SoundManager.Instance.PlayEffect("fire_gun");
        _isPause = true;
        Tell(reply.damage, live);
        bool isDead = reply.isDead == 1;
        if (isDead)
        {
            PlayEffect(GONE, live);
            m_building_data = null;
            ZOZire.moduleMap._OnHuntingMapDataUpdate(reply);
            // Needs the damage to cover what was left before the shot: 50 against 30 does. If the
            // target wasn't found then, left is -1 and no story is checked.
            if (left > 0 && reply.damage >= left) StoryDataManager.Instance.CheckHuntFinishStory(mapId, $"{target.resource_id}", $"{target.id}");
            if (isShow) Hide();
        }
        else PlayEffect(HIT, live);
        if (isShow)
        {
            UpdateCurHP(0.25f);
            LightUp(nextHurtIdx);
        }
        await Clock.Delay(100);
        ZOZire.moduleMap.huntingBuildingId = 0;
    }

    void Tell(int damage, BaseGameObject? live)
    {
        string text = (CountsUp ? "+" : "-") + damage;
        if (isShow || live is null) ZOZire.moduleView.ShowStaticTips(text);
        else live.Tell(text, "default", live.GetHUDWorldPosition(false));
    }

    void PlayEffect(string tplId, BaseGameObject? live)
    {
        if (live is null) return;
        // Without an ObjHuntNode the scale is 1; a hitEffectScale of 0.5 also gives 1, as hits are
        // doubled.
        float scale = objHunt is not { } node ? 1 : tplId == HIT ? node.hitEffectScale * 2 : node.deadEffectScale * 3;
        ZOZire.moduleView.PlayParticleEffect(tplId, MapManager.Instance.MapRoot, hitPos.xy(), DrawingOrder.EFFECTS, scale);
    }
}
