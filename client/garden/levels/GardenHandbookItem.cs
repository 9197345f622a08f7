/*
 * Draws one plant of the handbook in one of three states. Without an entry it is a shadow, with an
 * unclaimed reward it shows gems and takes a tap, and after that it shows its name and explains on
 * a press where it came from. SetData sets every part anew each time, since the same cell serves
 * other plants as the pages turn.
 */
namespace Town;

/// <summary>A plant in the book: a shadow, or a picture that first gives gems and later tells where it came from.</summary>
public sealed class GardenHandbookItem : Component
{
    static readonly Color lockedColor = Color.Parse("#9C8CB8");

    public float gem_ani_scale = 1.1f, gem_ani_time = 0.7f;

    public Image icon, img_gem;
    public Text lbl_name, lbl_gem, lbl_gem_small;
    public Node lbl_collect, btn_collect, obj_gem, obj_lock, obj_unlock;

    public void SetData(string plantId)
    {
        // An id without a row leaves the cell as it was.
        if (moduleTpl.GetGardenPlantTpl(plantId) is not { } row) return;
        var entry = moduleGarden.GetHandbookPlantDataById(plantId);
        bool isKnown = entry is not null, waits = entry is { HasReward: true };
        obj_lock.SetActive(!isKnown);
        obj_unlock.SetActive(isKnown);
        lbl_name.Node.SetActive(isKnown && !waits);
        lbl_collect.SetActive(waits);
        obj_gem.SetActive(waits);
        lbl_name.Value = UtilsFunc.I18n(row.nameId);
        Tint(row.gradientColor);
        lbl_gem.Value = $"x{row.unlockEmeraldNum}";
        lbl_gem_small.Value = $"{row.unlockEmeraldNum}";
        img_gem.Node.Breathe(waits, gem_ani_scale, gem_ani_time);
        if (isKnown) icon.ShowClear(row.icon);
        else icon.ShowShadow(row.icon, lockedColor);

        // Outside the waiting state, null takes off the tap that an earlier call may have set, so
        // a reward can't be asked for again from here.
        btn_collect.OnTap(waits ? () => moduleGarden.GetPlantHandbookReward(plantId).Forget() : (Action?)null);
        // The hint of the plant shown before has to go first, or a shadow would still tell where
        // that one came from.
        EventListener.Get(btn_collect).onPress = null;
        if (isKnown && !waits) moduleView.BindCommonHorizontalTips(btn_collect, "", Origin(entry!));
    }

    /// <summary>Gives the plant's name its own colours.</summary>
    void Tint(string[] colors)
    {
        var gradient = lbl_name.GetOrAddComponent<Gradient>();
        (gradient.Top, gradient.Bottom) = colors is [var upper, var lower, ..]
            ? (Color.Parse("#" + upper), Color.Parse("#" + lower))
            : (Color.White, Color.White);
    }

    /// <summary>
    /// The end of the text's key is unlockedBy itself, so each value that it can take needs a text
    /// of its own.
    /// </summary>
    static string Origin(RespGarden.HandbookPlantData entry) =>
        UtilsFunc.I18n("ui.garden.handbook.source.desc", UtilsFunc.GetDateStringForCurLang(entry.unlockedAt, "d"),
            UtilsFunc.I18n("ui.garden.handbook.source." + entry.unlockedBy));
}
