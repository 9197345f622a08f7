/*
 * Tells the player about a new background or a new level of the star plate. The background's id is
 * handed to Show, while the level is read from the module when the window fills, so the module
 * must store the new plate first. Unwrap gets the novelty and the button in both.
 */
namespace Town;

/// <summary>Announces a new background for the star plate.</summary>
public sealed class DreamStarPlateNewView : LayoutBase
{
    public Node mask, btnOk;
    public Text lblTitle, lblDesc;
    public Image partImage;

    public static void Show(string id) => Open<DreamStarPlateNewView>(view => view.SetData(id));

    [Sample("plate-sky")] static void ShowSample() => Show("2902");

    protected override void OnCreated() => btnOk.OnTap(Hide);

    void SetData(string id)
    {
        // An id without a template has nothing to show, so the window hides itself at once.
        if (moduleTpl.GetDreamStarPlateBackgroundTpl(id) is not { } tpl)
        {
            Hide();
            return;
        }
        partImage.SetTexture(tpl.icon);
        lblTitle.Value = UtilsFunc.I18n(tpl.nameId);
        lblDesc.Value = UtilsFunc.I18n(tpl.desc);
        Unwrap([partImage.Node], [btnOk]);
    }
}

/// <summary>Says that the star plate has reached another level.</summary>
public sealed class DreamStarPlateUpgradeView : LayoutBase
{
    public Node mask, btnOk;
    public Text lblSegment;

    [Sample("plate-level")] public static void Show() => Open<DreamStarPlateUpgradeView>(static view => view.SetData());

    protected override void OnCreated() => btnOk.OnTap(Hide);

    void SetData()
    {
        lblSegment.Value = $"{moduleDreamStarPlate.GetLevel()}";
        Unwrap([lblSegment.Node], [btnOk]);
    }
}
