/*
 * Shows the notes on one board, lets the player like them, and leads to the edit view for the
 * player's own. Show opens the view and SetData loads the notes when they are stale; Refresh then
 * hands each MsgBoardContentItem the note of its place. The notes live in moduleMsgBoard, which
 * changes them after a like or an edit and raises the events that OnShow ties to Refresh.
 */
namespace Town;

/// <summary>What hangs on a board: notes of others to like, and the player's own.</summary>
public sealed class MsgBoardContentView : LayoutBase
{
    public Node mask, btn_close, btn_help, btn_edit;
    public Image bg_tree;
    public Text lbl_btn_desc;
    public MsgBoardContentItem[] content_item;

    string _mapId = "", _itemId = "";

    public static void Show(string mapId, string itemId) =>
        Open<MsgBoardContentView>(view => view.SetData(mapId, itemId).Forget(), about: (mapId, itemId));

    [Sample("board")] static void ShowSample() => Show(moduleTpl.GetHomeMapId(), SAMPLE);

    /// <summary>The board in the sample world, by the id of its object.</summary>
    internal const string SAMPLE = "23901";

    protected override void OnCreated()
    {
        bg_tree.SetTexture("photos", "scene-tree");
        btn_help.OnTap(static () => HelpItemView.Show("ui.msgboard.help"));
    }

    public override void OnShow()
    {
        Listen(moduleMsgBoard, ModuleMessageBoard.MSGBOARD_CHANGE_CONTENT, Refresh);
        Listen(moduleMsgBoard, ModuleMessageBoard.MSGBOARD_LIKE_CONTENT, Refresh);
    }

    public override void OnHide() => Array.ForEach(content_item, static note => note.SetData("", "", null));

    /// <summary>Shows a board. Players who come back soon see the same notes as before.</summary>
    async Task SetData(string mapId, string itemId)
    {
        _mapId = mapId;
        _itemId = itemId;
        btn_edit.SetActive(false);
        foreach (var place in content_item) place.obj_temp.SetActive(false); // it may be taken
        // A board fetched at 1000 with a wait of 60 is asked for again from 1060 on. A failed
        // request leaves the fetch time as it was, so the next opening tries again.
        int fresh = moduleMsgBoard.GetLastGetContentTime(mapId, itemId) + Settings.MsgBoardContentCd;
        if (Now >= fresh) await Here(moduleMsgBoard.GetMsgBoardContent(mapId, itemId));
        Refresh();
        // Loading also stores the player's own note, with which the edit view begins, so the
        // button comes back after it.
        btn_edit.SetActive(true);
        btn_edit.OnTap(() => MsgBoardEditView.Show(mapId, itemId));
    }

    void Refresh()
    {
        // Item i takes note i, so there may be no more items than MsgBoardContent.PLACES.
        for (int i = 0; i < content_item.Length; i++)
            content_item[i].SetData(_mapId, _itemId, moduleMsgBoard.GetMsgBoardContentList(_mapId, _itemId)?[i]);
        lbl_btn_desc.Value = UtilsFunc.I18n(moduleMsgBoard.GetSelfContent(_mapId, _itemId) is null
            ? "ui.msg.content.words"
            : "ui.msg.content.edit");
    }
}

/// <summary>A place for a note.</summary>
public sealed class MsgBoardContentItem : Component
{
    public Node obj_content, obj_temp, obj_like, obj_nolike;
    public Text lbl_content, lbl_player_name, lbl_like_count;

    public void SetData(string mapId, string itemId, MsgBoardContent? note)
    {
        obj_content.SetActive(note is not null);
        obj_temp.SetActive(note is null);
        if (note is null) return;
        lbl_content.Value = ModuleMessageBoard.TextOf(note.msg);
        lbl_player_name.Value = note.playerId == QMConfig.ACCOUNT_NPC ? UtilsFunc.I18n("ui.msg.content.npc") : note.name;
        bool isStranger = note.playerId != QMConfig.ACCOUNT_NPC && note.playerId != moduleUser.userId;
        lbl_player_name.SetColorTo(isStranger ? "stranger" : "other");
        // The place is reused for other notes, so one without a profile to open must pass null
        // here.
        lbl_player_name.OnTap(isStranger ? () => RankOtherInfoView.Show(note.playerId) : null);
        lbl_like_count.Value = UtilsFunc.GetNumText(note.liked);
        obj_like.SetActive(note.sign != 0);
        obj_nolike.SetActive(note.sign == 0);
        obj_like.OnTap(static () => moduleView.ShowStaticTipsWithId("ui.visit.liked"));
        // note is the module's own object: the reply sets its sign to 1, and the event that
        // follows redraws the place with obj_like.
        obj_nolike.OnTap(() => note.sign == 0 ? moduleMsgBoard.SetMsgBoardliked(mapId, itemId, note.playerId) : Task.CompletedTask);
    }
}
