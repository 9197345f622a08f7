/*
 * Shows the handbook one family at a time, with arrows to turn the page and a reward for each
 * complete family. Opening draws the first page, and SetData loads the data if it is missing and
 * turns to the first page with a notice. Arrows, events and SetData all go through VerifyTgl,
 * which sets curSelectTgl; SelectTgl then draws the plants and ShowReward the family's button.
 * curType is worked out from that index, so it changes with the page.
 */
namespace Town;

/// <summary>The book of plants, a family on each page. What the player has grown is in it, the rest are shadows.</summary>
public sealed class GardenHandbookView : LayoutBase
{
    const float REST = 2, SWING = 0.15f, TURN = 10;

    /// <summary>The button for the reward for a whole family, and the panel that it is on.</summary>
    public Node btnType, obj_type;
    public Node mask, btnClose, btnHelp, btnArrowL, btnArrowR;
    public Image imgType;
    public Text lblType, lblTypeTitle;
    public GardenHandbookItem[] items;

    List<string> _families = [];
    int curSelectTgl;

    public override bool HideMainMenu => true;

    /// <summary>
    /// Without families this is an empty name instead of an exception.
    /// </summary>
    string curType => _families.ElementAtOrDefault(curSelectTgl) ?? "";

    public static void Show() => Open<GardenHandbookView>(static view => view.SetData().Forget());

    protected override void OnCreated()
    {
        btnHelp.OnTap(static () => HelpItemView.Show("ui.garden.handbook.help"));
        btnArrowL.OnTap(() => VerifyTgl(curSelectTgl - 1));
        btnArrowR.OnTap(() => VerifyTgl(curSelectTgl + 1));
    }

    public override void OnShow()
    {
        // The families have to be there before VerifyTgl, which limits the page by their count.
        _families = moduleTpl.GetGardenFamilies();
        Listen(moduleGarden, ModuleGarden.EVENT_GARDEN_HANDBOOK_UPDATE, () => VerifyTgl(curSelectTgl));
        VerifyTgl(0);
    }

    public override void OnHide() => Tweens.Kill(btnType);

    public async Task SetData()
    {
        if (!moduleGarden.HasHandbookData()) await Here(moduleView.Load(moduleGarden.GetPlantHandbookData()));
        VerifyTgl(moduleGarden.GetFirstHandbookNoticeTglIndex());
    }

    public void VerifyTgl(int index)
    {
        // With five families, 7 becomes 4 and -1 becomes 0. The inner Max keeps the upper limit at
        // 0 for an empty list, since Clamp throws if it lies below the lower one.
        curSelectTgl = Math.Clamp(index, 0, Math.Max(_families.Count - 1, 0));
        btnArrowL.SetActive(curSelectTgl > 0);
        btnArrowR.SetActive(curSelectTgl < _families.Count - 1);
        SelectTgl();
    }

    public void SelectTgl()
    {
        // A hint that is still open belongs to the page that is being left.
        GUIManager.Instance.HideLayout(LayoutType.CommonHorizontalRewardTipsView);
        var plants = moduleTpl.GetPlantIdsByType(curType);
        // A missing entry looks like a plant that was never grown, so nothing is listed until the
        // data is there. Otherwise the whole book would appear as shadows.
        items.Show(moduleGarden.HasHandbookData() ? plants.Count : 0, (cell, i) => cell.SetData(plants[i]));
        if (moduleTpl.GetGardenPlantTypeTpl(curType) is not { } row) return;
        imgType.SetTexture(row.icon);
        lblType.Value = UtilsFunc.I18n(row.desc);
        lblTypeTitle.Value = UtilsFunc.I18n(row.title);
        ShowReward(row);
    }

    /// <summary>Shows the family's reward. Until the family is complete, a press explains it; then it shakes until it is claimed.</summary>
    void ShowReward(TplGardenPlantType row)
    {
        // The button is shared by all pages. Killing the swing may leave it tilted, so its angle
        // is reset too, and the last family's tap and press are taken off before new ones are set.
        Tweens.Kill(btnType);
        btnType.LocalAngles = default;
        btnType.OnTap((Action?)null);
        EventListener.Get(btnType).onPress = null;
        var entry = moduleGarden.GetHandbookTypeDataById(curType);
        // The panel disappears only when there is an entry whose reward is gone. A family without
        // an entry keeps it, for the explanation.
        obj_type.SetActive(entry is not { HasReward: false });
        if (entry is null)
            moduleView.BindCommonHorizontalRewardTips(btnType, row.CollectionRewards,
                UtilsFunc.I18n("ui.garden.handbook.typereward.title"), UtilsFunc.I18n("ui.garden.handbook.typereward.desc"));
        else if (entry.HasReward)
        {
            btnType.OnTap(() => Claim(row));
            ShowTypeRewardAni();
        }
    }

    void ShowTypeRewardAni()
    {
        var swing = Tweens.Sequence(btnType);
        // The button is scaled to 1 here, so at its normal size this step is just a pause. One
        // round takes 2 + 6 * 0.15 = 2.9, and the last turn ends at angle 0, where the next round
        // begins.
        swing.Append(btnType.Scale(1, REST));
        foreach (float angle in (float[])[TURN, -TURN, TURN, -TURN, TURN, 0])
            swing.Append(btnType.LocalRotate(new(0, 0, angle), SWING).SetEase(angle > 0 ? Ease.OutSine : Ease.InSine));
        swing.SetLoops(-1);
    }

    void Claim(TplGardenPlantType row)
    {
        // The family is noted down now, because curType follows the page and the claim runs later.
        // Request and claim thus name the same family, and closing the rewards opens the book
        // again.
        string type = curType;
        Hide();
        CommonChestRewardAnimView.ShowRewards(row.CollectionRewards, Settings.PlantTypeRewardIcon, onHide: Show,
            protocol: new ReqGetPlantCollectionReward(type), onClaim: () => moduleGarden.GetPlantCollectionReward(type));
    }
}
