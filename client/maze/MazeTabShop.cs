/*
 * Shows the maze's goods in a grid, with a countdown to the next ones and two ways to get them
 * sooner: for a price or for items. Both only ask moduleMaze for new goods; the grid changes when
 * EVENT_MAZE_GOODS_UPDATE comes back to _OnGoodsUpdate. That redraws one place, refills the grid,
 * or turns the places over one by one in _routine. While that routine runs, both buttons do
 * nothing.
 */
using System.Collections;

namespace Town;

/// <summary>The maze's shop, where buttons are the money.</summary>
public sealed class MazeTabShop : MazeTabBase
{
    const float ONE_BY_ONE = 0.25f, LOOK_AGAIN = 0.1f;

    public GridView scrollCtrl;
    public Text txtCountdown, textCost, lbl_item_num_status;
    public Node btnRefresh, btnItemRefresh;
    public Picture tex_cd_item;

    Routine? _routine;
    string _itemId = "";
    /// <summary>
    /// _shown is the number of places last filled. Its -1 matches no count, so the first _Refresh
    /// fills the grid, and loops over the places do nothing before that.
    /// </summary>
    int _request_num, _current_num, _shown = -1;

    /// <summary>
    /// Never negative: with the refresh due at 1000, 60 are left at 940 and 0 from 1000 on.
    /// </summary>
    static int Left => Math.Max(0, moduleMaze.GetRefreshTime() - Now);

    static int Price => RiftRules.HurryPrice(Left, moduleMaze.GoodsSpeedupCost);

    /// <summary>Whether new goods are just being put out.</summary>
    bool IsBusy => _routine is { IsOver: false };

    protected override void OnCreated()
    {
        // Comes first because it sets _itemId, which the picture below needs.
        UpdateSpeedUpInfo();
        if (moduleTpl.GetItemTpl(_itemId) is { icon.Length: 2 } item) tex_cd_item.SetTexture(item.icon);
        btnRefresh.OnTap(_OnSpeedup);
        btnItemRefresh.OnTap(SpendItems);
    }

    protected override void OnEnabled()
    {
        Listen(moduleMaze, ModuleMaze.EVENT_MAZE_GOODS_UPDATE, _OnGoodsUpdate);
        Listen(EventConfig.BAG_INFO_UPDATE, UpdateSpeedUpInfo);
        UpdateSpeedUpInfo();
        _Refresh(playAnim: false);
        // Fills in price and countdown right away instead of with the next frame.
        Update();
    }

    protected override void OnDisabled()
    {
        StopListening();
        _routine?.Stop();
    }

    public void UpdateSpeedUpInfo()
    {
        _itemId = Settings.SpeedMazeShopItemId;
        _request_num = Settings.SpeedMazeShopItemNum;
        _current_num = BagDataManager.Instance.GetItemCountById(_itemId.ToInt(), QMConfig.BAG_TYPE_FORCE_NORMAL);
        lbl_item_num_status.Value = UtilsFunc.OutOf(_current_num, _request_num);
        // A changed bag can also change which goods the player can pay for.
        for (int i = 0; i < _shown; i++) ItemAt(i)?.ShowWhetherEnough();
    }

    protected override void Update()
    {
        textCost.Value = $"{Price}";
        txtCountdown.Value = UtilsFunc.I18n("ui.maze.countdown", UtilsFunc.formatH2M2S2Timer(Left));
    }

    void _OnSpeedup()
    {
        if (!IsBusy)
            CostGemConfirmView.ShowHurry(Price, Left, static () => moduleMaze.RefreshMazeGoods(useItem: false).Forget());
    }

    void SpendItems()
    {
        if (IsBusy) return;
        if (_current_num < _request_num) moduleView.ShowStaticTipsWithId(CommonTexts.SOMETHING_MISSING, CommonTexts.SOMETHING_MISSING);
        else moduleMaze.RefreshMazeGoods(useItem: true).Forget();
    }

    void _OnGoodsUpdate(string name, params object?[] args)
    {
        // One index of zero or more redraws just that place. A lone ALL_GOODS turns over the whole
        // grid, and anything else, such as no arguments, refills it without animation.
        if (args is [int index and >= 0]) ItemAt(index)?.Refresh(playAnim: false);
        else _Refresh(playAnim: args is [ModuleMaze.ALL_GOODS]);
    }

    MazeTabShopItem? ItemAt(int index) => scrollCtrl.GetItemByIndex(index)?.Get<MazeTabShopItem>();

    void _Refresh(bool playAnim)
    {
        int count = moduleMaze.GetGoodsIds()?.Length ?? 0;
        // An older run must end first, or two would turn over the same places.
        _routine?.Stop();
        // The animation only redraws places that exist, so it needs an unchanged count: 6 new
        // goods for 6 places are turned over, 8 refill the grid.
        if (playAnim && count == _shown) _routine = StartRoutine(_ShowCardAnim(count));
        else scrollCtrl.Show<MazeTabShopItem>(_shown = count, static (cell, index) => cell.SetData(index, restore: true));
    }

    /// <summary>Turns over one place after the other to show the new goods, once bought ones have faded out.</summary>
    IEnumerator _ShowCardAnim(int count)
    {
        // Every place is waited for before the first is turned, so no fade is cut off. A place
        // without a cell counts as ready and is skipped below.
        for (int i = 0; i < count; i++)
            while (ItemAt(i) is { isFading: true }) yield return Wait.Seconds(LOOK_AGAIN);
        for (int i = 0; i < count; i++)
        {
            if (ItemAt(i) is not { } item) continue;
            item.Refresh(playAnim: true);
            // Six places take 1.5 seconds, and the buttons stay blocked that long.
            yield return Wait.Seconds(ONE_BY_ONE);
        }
    }
}
