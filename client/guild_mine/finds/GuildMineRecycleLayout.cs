namespace Town;

/// <summary>The base of the two windows for choosing finds: the best come first, and what was chosen flies into the bag.</summary>
public abstract class GuildMineRecycleLayout : LayoutBase
{
    const float PUNCH = 0.1f;

    public Node mask, btn_close, bg_view, btn_bag, btn_clear;
    public GridView list_view;

    protected string[] _gidList = [];

    /// <summary>Whether the choice was sent. Until the answer arrives, no other tap counts.</summary>
    protected bool _isTaking;

    /// <summary>The chosen stacks, as the module keeps them.</summary>
    protected static List<string> _selectList => moduleGuildMine.GetRecoveryList();

    public override bool HideMainMenu => true;

    public override void OnShow()
    {
        bg_view.SetActive(true);
        _isTaking = false;
        TakeStock();
        btn_clear.OnTap(() =>
        {
            if (_selectList is []) moduleView.ShowStaticTipsWithId("ui.guildmine.recycle.noselect");
            moduleGuildMine.ClearRecoveryList();
            Refresh();
        });
        Listen(EventConfig.BAG_INFO_UPDATE, () => { if (!_isTaking) Recount(); });
    }

    public abstract void Refresh();

    void TakeStock()
    {
        _gidList = [.. moduleItem.GetGuildMineItemList(ModuleGuildMine.FIND, sort: true) ?? []];
        _selectList.RemoveAll(gid => !_gidList.Contains(gid));
    }

    protected virtual void Recount()
    {
        TakeStock();
        Refresh();
    }

    protected void ShowFinds(Action<string> tap) => ShowStacks(list_view, _gidList, _selectList.Contains, tap);

    protected static void ShowStacks(GridView view, IReadOnlyList<string> stacks, Func<string, bool> isSelected, Action<string> tap) =>
        view.Show<GuildMineRecycleItem>(stacks.Count, (cell, index) =>
        {
            string gid = stacks[index];
            cell.SetGid(gid, isSelected(gid));
            cell.OnTap(() =>
            {
                cell.Node.Pulse(0.9f);
                tap(gid);
            });
        });

    /// <summary>The chosen stacks, to be noted before they are sent, as they have left the bag by the time they fly.</summary>
    protected (string[]? Icon, int Count)[] Chosen =>
        [.. _selectList.Select(moduleItem.GetItemByGid).OfType<RespCommon.BagItemInfo>()
            .Select(static stack => (moduleTpl.GetItemTpl(stack.tplId)?.icon, stack.stack))];

    protected void Fly((string[]? Icon, int Count) stack, Vector3 from) =>
        UIItemAnimationManager.Instance.PlayCloverAnim(from, btn_bag.Position, stack.Icon, stack.Count, () =>
        {
            if (!btn_bag.Exists() || Tweens.IsTweening(btn_bag)) return;
            btn_bag.LocalScale = Vector3.One;
            btn_bag.PunchScale(new(0.2f), PUNCH, vibrato: 1, elasticity: 0);
        }, fromUI: true, prefix: "X");
}
