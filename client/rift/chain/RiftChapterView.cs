/*
 * Draws the chains on pages of PER_PAGE and hands out the step chests one after another. SetData
 * works out the first page with an unclaimed chest and the player's page, and the list holds just
 * the pages from one to the other. SwitchToNextPage then either claims on the page shown or steps
 * forward; after a claim the chest animation calls GoOn, which redraws and, if the chest was
 * given, calls SwitchToNextPage again. RiftChapterItem draws one page and reads its numbers from
 * moduleRift at each redraw, so a claimed chest then shows as open.
 */
namespace Town;

/// <summary>The way through all chains, five to a page. It opens where a chest waits and moves on to where the player is.</summary>
public sealed class RiftChapterView : LayoutBase
{
    public const int PER_PAGE = 5;

    const int BREATH = 100; // milliseconds

    public Node mask, btnClose, btnMilestone, milestoneRedPoint;
    public GridView gv_list;
    public CommonItem left_friend, right_friend;

    /// <summary>
    /// The pages are counted from the start of all chains, but _curIndex from _firstRewardPage,
    /// where the list begins. A _firstRewardChapter of 0 means that no chest waits.
    /// </summary>
    int _firstRewardChapter, _firstRewardPage, _curPosPage, _curIndex;

    static RespCommon.RespRiftFriendChapter? Friend => moduleRift.GetRiftFriendChapterData();

    int Page => _firstRewardPage + _curIndex;

    public static void Show() => Open<RiftChapterView>(static view => view.SetData());

    protected override void OnCreated() => btnMilestone.OnTap(RiftMilestoneView.Show);

    public override void OnShow()
    {
        _curIndex = 0;
        Listen(moduleRift, ModuleRift.EVENT_RIFT_MILESTONE_REWARD_UPDATE, RefreshRedPoint);
    }

    void RefreshRedPoint() => milestoneRedPoint.SetActive(moduleTpl.CanGetRiftMilestoneReward());

    public void SetData()
    {
        RefreshRedPoint();
        foreach (var marker in (CommonItem[])[left_friend, right_friend])
            if (Friend is { } friend)
            {
                marker.SetData(moduleUser.GetAccountIcon(friend.icon)?.icon, $"{friend.chapter + 1}");
                marker.Node.OnTap(() => RankOtherInfoView.Show(friend.playerId));
            }
        int chain = moduleRift.finishChapterNum;
        _firstRewardChapter = moduleRift.GetFirstChapterNumWithReward();
        // The player moves to the next page early, once two stations of a page's last chain are
        // finished. With chain 9 and 2 finished: 9 / 5 = 1 and 9 % 5 = 4, so page 2. ShowWay
        // counts its points by the same rule, so change both together.
        _curPosPage = chain / PER_PAGE + (chain % PER_PAGE == PER_PAGE - 1 && moduleRift.GetFinishedMapCount() >= 2 ? 1 : 0);
        _firstRewardPage = _firstRewardChapter == 0 ? _curPosPage : Math.Min(_curPosPage, _firstRewardChapter / PER_PAGE);
        Draw();
        gv_list.ResetPosition();
        RefreshFriendPos();
        SwitchToNextPage();
    }

    /// <summary>Draws the pages. The player can't scroll them: the window does that by itself.</summary>
    void Draw()
    {
        gv_list.Show<RiftChapterItem>(_curPosPage - _firstRewardPage + 1,
            (cell, index) => cell.SetData(_firstRewardPage + index, _firstRewardPage + index == _curPosPage));
        gv_list.SetEnabled(false);
    }

    /// <summary>Shows a friend who is on another page at the edge that leads there.</summary>
    void RefreshFriendPos()
    {
        // Without a friend both comparisons are false and both edges stay empty. On page 1, a
        // chapter below 5 shows left and one from 10 on shows right.
        left_friend.Node.SetActive(Friend?.chapter < PER_PAGE * Page);
        right_friend.Node.SetActive(Friend?.chapter >= PER_PAGE * (Page + 1));
    }

    /// <summary>
    /// Also renews _firstRewardChapter, which GetRewardInCurPage reads, so call this right before
    /// it.
    /// </summary>
    public bool HasRewardInCurPage() =>
        (_firstRewardChapter = moduleRift.GetFirstChapterNumWithReward()) != 0 && _firstRewardChapter / PER_PAGE == Page;

    public void GetRewardInCurPage()
    {
        if (gv_list.GetItemByIndex(_curIndex)?.Get<RiftChapterItem>() is not { } page) return;
        // The claim runs later, from the animation, so it gets its own copy of the chapter, as the
        // field can change. Both callbacks share isGiven: onClaim sets it and the closing one
        // passes it to GoOn.
        int chapter = _firstRewardChapter;
        bool isGiven = false;
        CommonChestRewardAnimView.ShowRewards(page.StepRewards, moduleRift.baseTpl.stepRewardIcon, () => GoOn(isGiven).Forget(),
            canOpen: true, chestOpenIcon: moduleRift.baseTpl.stepRewardOpenIcon, needMove: true, org: page.ChestOf(chapter),
            onClaim: async () => isGiven = await moduleRift.GetMapRiftFinishChapterReward(chapter));
    }

    /// <summary>Goes on after a chest. A refused one waits for the next visit: offered again at once, it would trap the player.</summary>
    async Task GoOn(bool isGiven)
    {
        // Comes before the isShow check, so that the main menu returns even if this window has
        // been closed meanwhile.
        GUIManager.Instance.ShowMainMenu();
        if (!isShow) return;
        Draw();
        await Here(Delay(BREATH));
        if (isGiven) SwitchToNextPage();
    }

    public void SwitchToNextPage()
    {
        if (HasRewardInCurPage()) GetRewardInCurPage();
        else if (_curIndex < _curPosPage - _firstRewardPage)
        {
            _curIndex++;
            RefreshFriendPos();
            gv_list.MoveToItemPos(_curIndex, tween: false);
            gv_list.SetEnabled(false);
            if (HasRewardInCurPage()) GetRewardInCurPage();
        }
    }
}

/// <summary>A page of five chains: those that are over, the current one with the player on the way, and chests and a friend.</summary>
public sealed class RiftChapterItem : Component
{
    const int POINTS_EACH = 5, FIRST_POINT = 3;

    public Picture bg;
    public Node player_pos;
    public Node[] points;
    public CommonItem[] positions, friend_positions;
    public Picture[] position_images, line_images;

    public RewardItemData[] StepRewards =>
        [.. QMConvert.ConvertRewardTplData2RewardItemDataList(moduleRift.baseTpl.stepRewardTypes, moduleRift.baseTpl.stepRewardIds,
            moduleRift.baseTpl.stepRewardNums)];

    public Node ChestOf(int chapter) => positions[chapter % RiftChapterView.PER_PAGE].item_icon!.Node;

    public void SetData(int pageIndex, bool isCurPage)
    {
        int first = pageIndex * RiftChapterView.PER_PAGE;
        string[] grounds = moduleRift.baseTpl.chapterBgList;
        bg.SetTexture(grounds.Length > 0 ? ["rifticon", grounds[pageIndex % grounds.Length]] : null);
        for (int i = 0; i < positions.Length; i++)
        {
            ShowFriend(friend_positions[i], first + i);
            ShowChest(positions[i], first + i);
        }
        ShowWay(first, isCurPage);
    }

    static void ShowFriend(CommonItem marker, int chapter)
    {
        var friend = moduleRift.GetRiftFriendChapterData() is { } known && known.chapter == chapter ? known : null;
        marker.Node.SetActive(friend is not null);
        if (friend is null) return;
        marker.SetData(moduleUser.GetAccountIcon(friend.icon)?.icon);
        marker.Node.OnTap(() => RankOtherInfoView.Show(friend.playerId));
    }

    void ShowChest(CommonItem place, int chapter)
    {
        bool hasChest = moduleRift.HasChapterStepReward(chapter), isTaken = chapter <= moduleRift.GetHighestClaimedChapterRewardNum();
        place.SetData(isTaken ? moduleRift.baseTpl.stepRewardOpenIcon : moduleRift.baseTpl.stepRewardIcon, $"{chapter + 1}");
        place.item_icon!.Node.SetActive(hasChest);
        // Draw fills the pages again after a claim, so the other branch has to take off a tip that
        // was bound while the chest was still closed.
        if (hasChest && !isTaken)
            moduleView.BindCommonRewardTips(place.item_icon.Node, StepRewards, UtilsFunc.I18n("ui.riftchapter.rewards.title"));
        else EventListener.Get(place.item_icon.Node).onPress = null;
    }

    void ShowWay(int first, bool isCurPage)
    {
        int chain = moduleRift.finishChapterNum, finished = moduleRift.GetFinishedMapCount(),
            here = isCurPage && chain >= first ? chain - first + 1 : 0;
        for (int i = 0; i < position_images.Length; i++)
        {
            bool isAhead = isCurPage && first + i > chain;
            position_images[i].SetGreyColor(isAhead);
            if (!isAhead) position_images[i].SetSpriteTo(isCurPage && first + i == chain ? "run" : "done");
        }
        for (int i = 0; i < line_images.Length; i++)
            line_images[i].SetSpriteTo(!isCurPage || i < here ? "done" : i == here && finished > 0 ? "run" : "none");
        player_pos.SetActive(isCurPage);
        // The first 3 points of a page are for a player coming over from the page before, where 2
        // finished stations give point 0. After that each chain takes 5: chain 7 on the page that
        // begins at 5, with 1 finished, gives 2 * 5 + 1 + 3 = 14. The clamp below keeps the result
        // inside the array.
        int point = chain < first ? finished - 2 : (chain - first) * POINTS_EACH + finished + FIRST_POINT;
        if (isCurPage) player_pos.LocalPosition = points[Math.Clamp(point, 0, points.Length - 1)].LocalPosition;
    }
}
