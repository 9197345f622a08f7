/*
 * Adds a capacity display to the bag window of its base class. The base calls SetData on opening
 * and on each bag update; the override draws the capacity first, then lets the base fill the grid.
 */
namespace Town;

/// <summary>The bag of finds during a run, the best first, and how many of them may be taken home.</summary>
public sealed class GuildMineActBagView : GuildMineBagLayout
{
    static readonly Color Full = new(231 / 255f, 80 / 255f, 38 / 255f);

    public Text lblCapacity, lbl_full_desc, lblCapacityDesc;
    public Node capacityTips, capacityMask;
    public Image objCapacityTips;

    protected override IEnumerable<string> Stacks => Of(ModuleGuildMine.FIND, sort: true);

    public static void Show() => Open<GuildMineActBagView>();

    public override void OnShow()
    {
        base.OnShow();
        capacityTips.SetActive(false);
        objCapacityTips.Node.OnTap(() => capacityTips.SetActive(true));
        capacityMask.Closes(capacityTips);
    }

    public override void SetData(bool isUpdate)
    {
        // The count comes from the base data, not from the number of stacks shown. The bag is
        // already full when both numbers are equal.
        int most = moduleGuildMine.GetPocketSize(), count = moduleGuildMine.GetBaseData()?.itemCount ?? 0;
        bool isFull = count >= most;
        // E75026 is the same colour as Full: 231, 80, 38.
        lblCapacity.Value = isFull ? $"<color=#E75026>{count}</color>/{most}" : $"{count}/{most}";
        lbl_full_desc.Node.SetActive(isFull);
        objCapacityTips.Color = isFull ? Full : Color.White;
        lblCapacityDesc.Value = UtilsFunc.I18n(isFull ? "ui.guildmine.package.full" : "ui.guildmine.package.notfull");
        base.SetData(isUpdate);
    }
}
