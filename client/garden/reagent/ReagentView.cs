/*
 * Builds the list of cups afresh when the window opens and after each change to a cup or the bag;
 * the bag counts because an empty cup shows how much of each material the player owns.
 */
namespace Town;

/// <summary>The window for brewing reagents, the teas that make plants grow and brambles go.</summary>
public sealed class ReagentView : LayoutBase
{
    public Node mask, btn_help;
    public GridView scrollCtrl;

    List<ReagentCultivationData> _list = [];

    public override bool HideMainMenu => false;

    public static void Show() => Open<ReagentView>(static view => view.SetData());

    protected override void OnCreated() => btn_help.OnTap(static () => HelpItemView.Show("ui.reagent.help"));

    public override void OnShow()
    {
        Listen(moduleReagent, ModuleReagent.REAGENT_CULTIVATION_UPDATE, SetData);
        Listen(EventConfig.BAG_INFO_UPDATE, SetData);
    }

    public void SetData()
    {
        _list = moduleReagent.GetReagentData();
        // The callback reads _list by index, so the list must be replaced before this call.
        scrollCtrl.Show<ReagentItem>(_list.Count, (cup, i) => cup.SetData(_list[i]));
    }
}
