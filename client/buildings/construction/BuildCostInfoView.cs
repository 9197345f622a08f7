/*
 * Keeps a price tag next to one selected map object. SetData takes over the object and chooses the
 * background by map, LateUpdate moves the tag along with the object, and OnHide drops the
 * selection, whichever way the window closes.
 */
namespace Town;

/// <summary>Shows the price of using something on the map beside it. A tap on the price pays, a tap anywhere else cancels.</summary>
public sealed class BuildCostInfoView : LayoutBase
{
    public Node bg_power, bg_spirite, place;
    public Text lblCost;

    BuildBaseStaminaCostGameObject? _buildObj;

    public override bool IsStaticDepth => true;

    public static void Show(BuildBaseStaminaCostGameObject obj) => Open<BuildCostInfoView>(view => view.SetData(obj));

    public void SetData(BuildBaseStaminaCostGameObject obj)
    {
        // Only a different object loses its selection; showing the same one again must keep it.
        if (_buildObj != obj) _buildObj.OrNull()?.Unselect();
        _buildObj = obj;
        bool isGuildMine = moduleMap.IsGuildMineMap();
        bg_spirite.SetActive(isGuildMine);
        bg_power.SetActive(!isGuildMine);
        lblCost.Value = obj.Cost;
        if (obj.Cost == "") Hide();
        else Follow();
    }

    public override void OnShow()
    {
        // The field is read at the tap, so the handler also serves objects set later.
        place.OnTap(() => _buildObj.OrNull()?.OnClick());
        Listen(EventConfig.EVENT_MAIN_MENU_HIDE, OnMainMenuHide);
        Listen(EventConfig.EVENT_UI_DOWN, EventUINotify);
    }

    public override void OnHide()
    {
        _buildObj.OrNull()?.Unselect();
        _buildObj = null;
    }

    void OnMainMenuHide(object?[] param) => Hide();

    void EventUINotify(object?[] param)
    {
        // A press inside this window must not close it, or the tap on the price would be lost.
        if (param.FirstOrDefault() is PointerEvent { Pressed: { } pressed } && pressed.GetAbove<BuildCostInfoView>() is null) Hide();
    }

    protected override void LateUpdate() => Follow();

    void Follow()
    {
        if (_buildObj.Exists())
            place.LocalPosition = _buildObj.GetUIPosition(adjust: false, is_base: false, adjust_pixel: 300, is_arrow: false);
    }
}
