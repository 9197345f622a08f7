/*
 * Puts the boards' button in the main menu, with the total of likes and a sign for a reward that
 * can be claimed. When new likes are known and the node is active, Flash starts ShowAddLikeAni,
 * which shows their number and then has moduleMsgBoard forget it. _flash holds the running
 * routine, so that a second one doesn't start beside it.
 */
using System.Collections;

namespace Town;

/// <summary>The message boards' entry in the main menu, with the likes of the player's notes. New ones flash up for a moment.</summary>
public sealed class MsgBoardEntry : MainMenuButton
{
    const float POP = 0.1f, FLASHES = 3;

    public Node obj_add_like;
    public Text lbl_add_like;

    Routine? _flash;

    static RespGetMsgBoardBaseData? Data => moduleMsgBoard.GetMsgBoardBaseData();

    public override bool IsOpen => Data is { isOpen: QMConfig.COMMON_FUNC_STATUS_UNLOCK };

    public override string Info => UtilsFunc.GetNumText(Data?.likedTotal ?? 0);

    /// <summary>
    /// With the next reward at 50 likes, 49 give no sign and 50 do.
    /// </summary>
    public override bool HasNews =>
        Data is { } data && moduleTpl.GetMsgBoardNextRewardTpl(data.rewardId, out bool isLast) is { } next && !isLast
        && data.likedTotal >= next.liked;

    public override IEnumerable<(ModuleBase?, string)> News =>
        [(moduleMsgBoard, ModuleMessageBoard.MSGBOARD_LIKE_UPDATE), (moduleMsgBoard, ModuleMessageBoard.MSGBOARD_LIKE_CONTENT),
            (moduleMsgBoard, ModuleMessageBoard.MSGBOARD_REWARD_UPDATE)];

    protected override void OnTapped() => MsgBoardManagerView.Show();

    protected override void OnEnabled() => Flash();

    protected override void OnDisabled()
    {
        // Flash starts nothing while _flash is set, so a leftover would keep the number from
        // showing again.
        _flash = null;
        obj_add_like.SetActive(false);
    }

    protected override void Redraw()
    {
        base.Redraw();
        lbl_add_like.Value = $"+{UtilsFunc.GetNumText(Data!.addLiked)}";
        Flash();
    }

    void Flash()
    {
        if (Data is { addLiked: > 0 } && Node.Active) _flash ??= StartRoutine(ShowAddLikeAni());
    }

    IEnumerator ShowAddLikeAni()
    {
        obj_add_like.SetActive(true);
        obj_add_like.LocalScale = Vector3.Zero;
        obj_add_like.LocalAngles = Vector3.Zero;
        obj_add_like.Scale(1, POP);
        var wobble = obj_add_like.Wobble(0);
        yield return Wait.Seconds(FLASHES);
        obj_add_like.Scale(0, POP);
        yield return Wait.Seconds(POP);
        wobble.Kill();
        obj_add_like.SetActive(false);
        // Cleared at the end, so a flash that was cut short comes again with the next OnEnabled.
        moduleMsgBoard.ClearMsgBoardNewCount();
        _flash = null;
    }
}
