namespace Town;

/// <summary>Lets the player choose which finds to keep after a run.
/// Only the green button decides; however else the window closes, nothing is lost.</summary>
public sealed class GuildMineSelectRecycleView : GuildMineRecycleLayout, IKeptFromStories
{
    const int EACH_MS = 100, LAST_MS = 900;

    public Node btn_select, btn_next;
    public Text lbl_num;

    int _itemNum;

    public static void Show() => Open<GuildMineSelectRecycleView>();

    public override void OnShow()
    {
        base.OnShow();
        _itemNum = moduleGuildMine.GetPocketSize();
        btn_select.OnTap(() =>
        {
            moduleGuildMine.FinalAutoSelectRecovery(_itemNum, _gidList);
            Refresh();
        });
        btn_next.OnTap(Decide);
        Refresh();
    }

    /// <summary>Closes the window if nothing is left to choose: when the season ends, the post brings everything home.</summary>
    protected override void Recount()
    {
        base.Recount();
        if (_gidList is []) Hide();
    }

    /// <summary>A tap beside the window doesn't close it, as that would decide nothing.</summary>
    protected override void CloseByHand()
    {
        if (_selectList is []) moduleView.ShowStaticTipsWithId("ui.guildmine.recycle.noselect");
        else btn_next.Pulse();
    }

    public override void Refresh()
    {
        int most = Math.Min(_gidList.Length, _itemNum);
        lbl_num.Value = $"{_selectList.Count}/{_itemNum}";
        btn_select.SetActive(_selectList.Count < most);
        btn_clear.SetActive(most > 0 && _selectList.Count >= most);
        ShowFinds(Turn);
    }

    void Turn(string gid)
    {
        if (_selectList.Contains(gid)) moduleGuildMine.RemoveRecoveryList(gid);
        else if (_selectList.Count >= _itemNum) moduleView.ShowStaticTipsWithId("ui.guildmine.recyce.full");
        else moduleGuildMine.AddRecoveryList(gid);
        Refresh();
    }

    /// <summary>Sends the choice. If there is still room for more, the player is asked first.</summary>
    void Decide()
    {
        int room = Math.Min(_gidList.Length, _itemNum) - _selectList.Count;
        if (_selectList is []) moduleView.ShowStaticTipsWithId("ui.guildmine.recycle.noselect");
        else if (room > 0)
            ConfirmView.Show(UtilsFunc.I18n("ui.attention"), UtilsFunc.I18n("ui.guildmine.recycle.room", room),
                funcOK: () => Claim().Forget());
        else Claim().Forget();
    }

    async Task Claim()
    {
        if (_isTaking) return;
        _isTaking = true;
        var chosen = Chosen;
        moduleGuildMine.AddExclusiveItem();
        bool isMore = moduleGuildMine.GetExclusiveShowData(out _, out _); // it is handed in together with what is shown next
        if (isMore || await moduleGuildMine.GuildMineRecoveryItem()) await PlayRecycleAnim(chosen);
        _isTaking = false;
    }

    async Task PlayRecycleAnim((string[]? Icon, int Count)[] chosen)
    {
        var season = moduleGuildMine.GetBaseData();
        if (isShow) bg_view.SetActive(false);
        foreach (var stack in chosen)
        {
            await Delay(EACH_MS);
            if (isShow) Fly(stack, mask.Position);
        }
        await Delay(LAST_MS);
        if (isShow) Hide();
        // If the player had to sign in again meanwhile, the choice is forgotten, and he makes it again when the bed is back.
        if (moduleGuildMine.GetBaseData() == season) await moduleGuildMine.ShowExclusiveView();
    }
}
