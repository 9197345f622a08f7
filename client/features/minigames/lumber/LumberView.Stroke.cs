/*
 * Plays one stroke of the felling game, from the sweeping cursor to the server's answer.
 * StartProgress moves the cursor and records its way in _swept; StopProgress, called from outside
 * or at the sweep's end, turns that into a segment and its damage. Lumber then sets the figure to
 * work, whose callback runs Hit to send the request. ResetCursor brings the cursor back after
 * success, refusal or a miss, and Update does so if a stroke gets stuck.
 */
namespace Town;

// The gauge, the stroke, and the tool's way back.
public sealed partial class LumberView
{
    const float COG = 6, BACK = 0.3f;

    /// <summary>Seconds until the tool returns by itself after an interrupted stroke: while the figure still works, and if not.</summary>
    const float LONGEST_STROKE = 3, PATIENCE = 1;

    Tween? _twn_segment;
    /// <summary>
    /// _swept is a share from 0 to 1 and outlives its tween, so it can be read after the sweep has
    /// ended.
    /// </summary>
    float _swept, _idle;

    /// <summary>Whether a stroke is under way, from the stop until the tool rests again.</summary>
    bool _is_anim;

    bool IsSweeping => _twn_segment is { IsAlive: true };

    public bool IsInputBlocked => _is_anim || IsSweeping || obj_cursor.LocalAngles.Z != 0;

    protected override void LateUpdate()
    {
        trans_cog.LocalAngles = obj_cursor.LocalAngles * COG;
        ShowBeside();
    }

    protected override void Update()
    {
        // Time counts up only while nothing else is going on: a pending request or a moving cursor
        // sets it back to 0.
        _idle = _is_anim && !moduleNet.IsWaiting<ReqLumber>() && !Tweens.IsTweening(obj_cursor) ? _idle + Clock.Delta : 0;
        if (_idle >= (MapManager.Instance.CurPlayerGameobject.OrNull() is { IsMining: true } ? LONGEST_STROKE : PATIENCE))
            ResetCursor(is_init: false);
    }

    public void UpdateSegment()
    {
        if (_tpl is not { } tool) return;
        for (int i = 0; i < img_segments.Length; i++)
        {
            bool isThere = i < tool.barSeg.Length;
            img_segments[i].Node.SetActive(isThere);
            obj_segment_dmgs[i].SetActive(isThere);
            obj_segment_borders.ElementAtOrDefault(i)?.SetActive(isThere && i > 0);
            if (!isThere) continue;
            // Each entry of barSeg is the percentage at which a segment ends, so it starts where
            // the one before ended. With 30 and 70 on a gauge of 180 degrees, the second starts at
            // 54 and has its number at 90.
            float from = i > 0 ? tool.barSeg[i - 1] : 0, to = tool.barSeg[i];
            img_segments[i].Color = col_segments[tool.colSeg[i]];
            img_segments[i].FillAmount = full_angle / 360 * (to - from) / 100;
            Turn(img_segments[i].Node, from);
            Turn(obj_segment_dmgs[i], (from + to) / 2);
            txt_segment_dmgs[i].Node.LocalAngles = -obj_segment_dmgs[i].LocalAngles; // numbers stand upright
            txt_segment_dmgs[i].Value = $"{tool.dmgSeg[i]}";
            if (obj_segment_borders.ElementAtOrDefault(i) is { } border) Turn(border, from);
        }

        void Turn(Node node, float percent) => node.LocalAngles = new(0, 0, full_angle * percent / 100);
    }

    public void UpdateButton()
    {
        if (_tpl is not { } tool) return;
        var settings = SettingConfig.Instance;
        txt_tool_count.Value = CountOf(tool);
        txt_tool_count.Color = tool.costNum < 1 ? Color.White : Lacks(tool) ? settings.LackColor : settings.FullColor;
        // During the sweep the button stops the cursor, so its caption takes the place of the
        // stamina cost.
        bool isFree = IsSweeping || tool.staminaCost < 1;
        obj_stamina_cost.SetActive(!isFree);
        txt_start.Node.SetActive(isFree);
        txt_start.Value = UtilsFunc.I18n(!IsSweeping ? "ui.lumber.btn.start"
            : tool.stopBtnText is { Length: > 0 } own ? own
            : "ui.lumber.btn.stop");
        txt_stamina_cost.Value = $"{tool.staminaCost}";
    }

    public void StartProgress()
    {
        if (_tpl is not { } tool) return;
        if (Power < tool.staminaCost)
        {
            GemChargeView.Show(GemChargeView.GemCostType.power);
            return;
        }
        if (Lacks(tool))
        {
            moduleView.ShowStaticTipsWithId(CommonTexts.SOMETHING_MISSING);
            return;
        }
        // StopProgress measures the sweep against the chosen tool's segments, so the choice is
        // locked until EndSweep.
        gv_tools.SetEnabled(false);
        _twn_segment = Tweens.Progress(obj_cursor, anim_time, share =>
        {
            _swept = share;
            obj_cursor.LocalAngles = new(0, 0, full_angle * share);
        }).SetEase(Ease.Linear).OnComplete(() => StopProgress(true));
        // Has to follow the tween's start, because the caption depends on IsSweeping.
        UpdateButton();
    }

    public void StopProgress(bool force_stop)
    {
        if (_tpl is not { } tool || (!force_stop && !IsSweeping))
        {
            ResetCursor(is_init: false);
            return;
        }
        EndSweep();
        // With ends 30, 70 and 100, a stop at 0.45 hits index 1, and one at exactly 0.3 does too.
        // A full sweep counts as the last segment. Past the last end nothing is found, which makes
        // the damage 0 and sends no request.
        int hit = force_stop ? tool.barSeg.Length - 1 : Array.FindIndex(tool.barSeg, end => _swept * 100 < end);
        Lumber(Math.Max(hit, 0), hit < 0 ? 0 : tool.dmgSeg[hit]);
    }

    void EndSweep()
    {
        _twn_segment?.Kill();
        _twn_segment = null;
        gv_tools.SetEnabled(true);
    }

    void Lumber(int index, int dmg)
    {
        if (dmg <= 0 || _data is not { } tree || _tpl is not { } tool || MapManager.Instance.CurPlayerGameobject.OrNull() is not { } figure)
        {
            ResetCursor(is_init: false);
            return;
        }
        _is_anim = true;
        UpdateButton();
        // The ids are kept from this moment, as the view's tree or tool may be different by the
        // time the blow lands.
        var stroke = (_map_id, tree.id, tree.resource_id, _cur_tool_idx, tool.id);
        (tree.mBaseGameObject as BuildGameObject)?.PlayAnimation("work", 1).Forget();
        figure.Lumber(tree, tool.mineType, () => Hit(stroke, index, dmg).Forget());
    }

    async Task Hit((int MapId, int ItemId, int TplId, int ToolIdx, string ToolId) stroke, int index, int dmg)
    {
        // Taken before the request, since the tree may have vanished once the answer is there.
        var crown = MapManager.Instance.GetGameObjectData(stroke.ItemId)?.mBaseGameObject.OrNull()?.GetHUDWorldPosition(false);
        bool isHit = await moduleMapBuilding.Lumber(stroke.MapId, stroke.ItemId, stroke.ToolIdx, stroke.ToolId, index);
        if (isHit)
        {
            var tree = MapManager.Instance.GetGameObjectData(stroke.ItemId);
            bool isSeen = GUIManager.Instance.OverMap.FirstOrDefault() is null or LumberView; // the prize's window may be open already
            if (crown is { } at && isSeen) GUIManager.Instance.HUDController?.AddTips(at, $"-{dmg}", "default");
            // A tree that is gone, has become something else or has no hit points left counts as
            // felled.
            if (tree is null or { mBaseGameObject: not BuildLumberGameObject } or { LeftCost: 0 })
                StoryDataManager.Instance.CheckLumberFinishStory($"{stroke.MapId}", $"{stroke.TplId}");
        }
        // The view may have been closed during the wait, and then there is no cursor to bring
        // back.
        if (this.Exists()) ResetCursor(is_init: false);
    }

    /// <summary>
    /// At the start the cursor jumps to 0 and input is free at once. Otherwise it glides back in
    /// BACK seconds, from 90 degrees over 45 at half time, and input stays blocked until it rests.
    /// </summary>
    public void ResetCursor(bool is_init)
    {
        Rest();
        if (is_init) obj_cursor.LocalAngles = default;
        else
        {
            // Rest has just cleared the flag, so it is set again for the way back.
            _is_anim = true;
            float from = obj_cursor.LocalAngles.Z;
            Tweens.Progress(obj_cursor, BACK, share => obj_cursor.LocalAngles = new(0, 0, from * (1 - share))).OnComplete(() =>
            {
                _is_anim = false;
                UpdateButton();
            });
        }
        UpdateButton();
    }

    void Rest()
    {
        EndSweep();
        // An earlier way back may still be running and would fight the new one over the cursor's
        // angle.
        Tweens.Kill(obj_cursor);
        _is_anim = false;
        _idle = 0;
    }
}
