/*
 * Lists the player's notes on all boards and shows the way to the next reward for likes. SetData
 * draws what is known, loads the notes through moduleMsgBoard and draws again; later Refresh
 * follows the module's events. A tap on a row goes through ShowPlayerObj to Spread, which flips
 * its entry in moduleMsgBoard.isSpread and has the MsgBoardManagerItem load the likers and change
 * its height. Notes and isSpread share one order, and isAniStatus lets one row move at a time.
 */
namespace Town;

/// <summary>The player's own notes on all boards, who likes them, and what that brings.</summary>
public sealed class MsgBoardManagerView : LayoutBase
{
    public Node mask, btn_close, btn_help, btn_reward, obj_nocontent;
    public Text lbl_total_like, lbl_schedule, lbl_reward_desc;

    /// <summary>How far the player is on the way to the next reward.</summary>
    public Slider schedule_like;

    /// <summary>The next reward, which glows once it is reached; none after the last.</summary>
    public Node bg_reward, reward_effect;
    public Image reward_icon;
    public LoopList gv_content;

    /// <summary>Whether a row is opening or closing. Only one does so at a time.</summary>
    bool isAniStatus;

    public static void Show() => Open<MsgBoardManagerView>(static view => view.SetData().Forget());

    [Sample("board-own")] static void ShowSample() => Show();

    protected override void OnCreated()
    {
        btn_help.OnTap(static () => HelpItemView.Show("ui.msgboardman.help"));
        btn_reward.OnTap(static () => moduleMsgBoard.GetMsgBoardReward());
    }

    public override void OnShow()
    {
        Listen(moduleMsgBoard, ModuleMessageBoard.MSGBOARD_REWARD_UPDATE, Refresh);
        Listen(moduleMsgBoard, ModuleMessageBoard.MSGBOARD_CHANGE_CONTENT, Refresh);
    }

    async Task SetData()
    {
        foreach (var part in (Node[])[bg_reward, btn_reward]) part.SetActive(false); // until it is known what the player has earned
        Refresh();
        await Here(moduleMsgBoard.GetMsgBoardData());
        Refresh();
    }

    void Refresh()
    {
        // Before the first load there is nothing to draw, and the view stays as it is.
        if (moduleMsgBoard.GetMsgBoardDetailData() is not { } data) return;
        gv_content.Node.SetActive(data.msgList.Length > 0);
        obj_nocontent.SetActive(data.msgList.Length == 0);
        // The open state comes from the module and not from the row, so a row that is drawn anew
        // for another index gets the right height.
        gv_content.Show<MsgBoardManagerItem>(data.msgList.Length, (row, index) =>
            row.SetData(data.msgList[index], moduleMsgBoard.isSpread.ElementAtOrDefault(index), () => ShowPlayerObj(index)));
        lbl_total_like.Value = UtilsFunc.GetNumText(data.likedTotal);
        var next = moduleTpl.GetMsgBoardNextRewardTpl(data.rewardId, out bool isPeak);
        ShowNext(isPeak ? null : next, data.likedTotal);
    }

    /// <param name="next">Null when everything was claimed.</param>
    void ShowNext(TplMsgBoardReward? next, int liked)
    {
        // Without a next reward this compares with null and is false, so the button and the glow
        // stay off.
        bool isReached = liked >= next?.liked;
        bg_reward.SetActive(next is not null);
        btn_reward.SetActive(isReached);
        reward_effect.SetActive(isReached);
        lbl_reward_desc.Node.SetActive(!isReached);
        lbl_reward_desc.Value = UtilsFunc.I18n(next is null ? "ui.msg.manager.peak" : "ui.msg.manager.goal");
        lbl_schedule.Value = next is null ? $"{liked}" : $"{liked}/{next.liked}";
        // 30 likes of 50 give 0.6, and 80 give 1. Without a next reward, or with a goal of 0, the
        // bar is full and nothing is divided by 0.
        schedule_like.Value = next is { liked: > 0 } ? Math.Min(1, (float)liked / next.liked) : 1;
        // Shows the first item of the reward; types and numbers must have an entry at the same
        // place.
        if (next is not { rewardIds: [var id, ..] }) return;
        reward_icon.SetTexture(new RewardItemData(id, next.rewardTypes[0], next.rewardNums[0]).icon);
        moduleView.BindTipsForReward(reward_icon.Node, id, next.rewardTypes[0], next.rewardNums[0]);
    }

    void ShowPlayerObj(int index)
    {
        // Each load refills isSpread, so the index is checked against its present length.
        if (!isAniStatus && index < moduleMsgBoard.isSpread.Count) Spread(index).Forget();
    }

    async Task Spread(int index)
    {
        using var opening = Meanwhile.On(on => isAniStatus = on);
        // Flipped before the animation, so that a redraw meanwhile already takes the new state; a
        // note without a cell just keeps it for later.
        moduleMsgBoard.isSpread[index] = !moduleMsgBoard.isSpread[index];
        if (gv_content.CellOf(index)?.Get<MsgBoardManagerItem>() is { } row) await row.Spread(moduleMsgBoard.isSpread[index]);
    }
}

/// <summary>One of the player's notes. Open, it shows who likes it.</summary>
public sealed class MsgBoardManagerItem : ListeningComponent
{
    const float TIME = 0.5f;

    public Text lbl_like_count, lbl_content;
    public Node btn_goto, btn_edit, obj_new, obj_player, obj_noplayer;
    public GridView gv_player;

    /// <summary>How high it is while it is closed.</summary>
    public int _height = 152;

    string _mapId = "", _itemId = "";

    float Height { get => Node.Rect.SizeDelta.Y; set => Node.Rect.SizeDelta = Node.Rect.SizeDelta with { Y = value }; }

    protected override void OnEnabled() => Listen(moduleMsgBoard, ModuleMessageBoard.MSGBOARD_PLAYER_NEW, (_, args) =>
    {
        // The event comes for any board whose likers were loaded, so it is matched with this
        // row's.
        if (args is [string map, string board] && (map, board) == (_mapId, _itemId)) obj_new.SetActive(false);
    });

    protected override void OnDisabled() => StopListening();

    public void SetData(MsgBoardData note, bool isOpen, Action spread)
    {
        _mapId = note.mapId;
        _itemId = note.itemId;
        lbl_like_count.Value = UtilsFunc.GetNumText(note.liked);
        lbl_content.Value = ModuleMessageBoard.TextOf(note.msg);
        obj_new.SetActive(note.newSign != 0);
        // A tween still running would go on changing the height that is set next.
        Tweens.Kill(Node);
        // Closed, a row is 152 high by default; open, with a player panel of 200, it is 352.
        Height = _height + (isOpen ? obj_player.Rect.Height : 0);
        obj_player.SetActive(isOpen);
        if (isOpen) ShowFriends();
        this.OnTap(spread);
        btn_edit.OnTap(() => MsgBoardEditView.Show(note.mapId, note.itemId));
        btn_goto.OnTap(() =>
        {
            TaskDataManager.Instance.GotoBuildByItemId(note.itemId.ToInt(), note.mapId);
            GUIManager.Instance.HideLayout(LayoutType.MsgBoardManagerView);
        });
    }

    public async Task Spread(bool isOpen)
    {
        if (isOpen)
        {
            obj_player.SetActive(true);
            ShowFriends();
            // Likers known from before are shown during the request; a failed one leaves them
            // standing.
            await Here(moduleMsgBoard.GetMsgBoardLikedPlayers(_mapId, _itemId));
            ShowFriends();
        }
        await Here(Tweens.Value(Node, TIME, () => Height, value => Height = value, _height + (isOpen ? obj_player.Rect.Height : 0)).Task);
        // On closing, the panel stays until the row has shrunk over it.
        obj_player.SetActive(isOpen);
    }

    void ShowFriends()
    {
        // A list that isn't loaded yet counts as empty, so obj_noplayer shows until the reply is
        // there.
        var friends = moduleMsgBoard.GetMsgBoardLikedPlayersList(_mapId, _itemId) ?? [];
        obj_noplayer.SetActive(friends.Length == 0);
        gv_player.Show<MsgBoardPlayerItem>(friends.Length, (cell, i) => cell.SetData(friends[i]));
    }
}

/// <summary>A player who likes a note.</summary>
public sealed class MsgBoardPlayerItem : Component
{
    public Image player_icon;
    public Text lbl_player_name;

    public void SetData(MsgBoardLikedPlayers friend)
    {
        player_icon.SetFace(friend.icon);
        lbl_player_name.Value = friend.name;
        // The player's own entry opens no profile.
        this.OnTap(friend.playerId == moduleUser.userId ? null : () => RankOtherInfoView.Show(friend.playerId));
    }
}
