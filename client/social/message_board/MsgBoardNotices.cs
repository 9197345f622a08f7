/*
 * Shows two small notices of the message board, one for new likes and one for a note that was put
 * up; each opens through its static Show and closes when its button is tapped.
 */
namespace Town;

/// <summary>Says that somebody likes what the player has written.</summary>
public sealed class MsgBoardLikeView : LayoutBase
{
    public Node mask, btn_certain;
    public Text lbl_player_desc, lbl_addlike_count;

    public static void Show(int addLikeCount, string playerName) => Open<MsgBoardLikeView>(view => view.SetData(addLikeCount, playerName));

    [Sample("board-likes")] static void ShowSample() => Show(3, "Fern Tuttle");

    public override void OnShow() => btn_certain.OnTap(Hide);

    void SetData(int addLikeCount, string playerName)
    {
        // The text differs for one like and for several: 3 takes ui.msg.like.desc, 1 takes
        // ui.msg.like.desc1.
        lbl_player_desc.Value = UtilsFunc.I18n(addLikeCount > 1 ? "ui.msg.like.desc" : "ui.msg.like.desc1", playerName);
        lbl_addlike_count.Value = $"+{UtilsFunc.GetNumText(addLikeCount)}";
    }
}

/// <summary>Says that the player's note hangs on the board.</summary>
public sealed class MsgBoardPublishView : LayoutBase
{
    public Node mask, btn_close, btn_certain;

    [Sample("board-done")] public static void Show() => Open<MsgBoardPublishView>();

    public override void OnShow() => btn_certain.OnTap(Hide);
}
