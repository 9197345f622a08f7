/*
 * Adds a level bar and a bomb countdown to the shared menu. Redraws come from the base class,
 * which runs Redraw late in a frame once Refresh has marked the menu as changed. The parameterless
 * ShowBombs is left to subclasses, and the overload with an icon and a count does the drawing.
 * Both the countdown and redraws go through it, so isBombing alone decides whether the picture or
 * the ticking number is visible.
 */
using System.Collections;

namespace Town;

/// <summary>The main menu of maps on which things are cleared:
/// it has the level that this leads to, bombs, and the three seconds before one goes off.</summary>
public abstract class ClearingMenu : MainMenuBase
{
    const int FUSE = 3;

    public Node btn_exp, obj_exp_tips;
    public Slider bar_exp;
    public Text lbl_level, lbl_exp_tips;

    public Node btn_bomb, obj_bomb_num, obj_bomb_tick;
    public Picture img_bomb_sub;
    public Text lbl_bomb_num, lbl_bomb_tick;

    protected bool isBombing { get; private set; }

    /// <summary>Starts the countdown of a bomb that lies on the map, if the menu is open.</summary>
    public static void BombTick()
    {
        // The pattern also fails on null, on a main menu of another kind and on a hidden one, so
        // no countdown starts then.
        if (GUIManager.Instance.GetLayoutData(GUIManager.Instance.MainMenuType)?.LayoutIntance is ClearingMenu { isShow: true } menu)
            menu.SafeStartCoroutine(menu.CountDown());
    }

    protected override void WireTaps()
    {
        base.WireTaps();
        Wire(btn_exp, () => HUDController.ShowNote(obj_exp_tips));
    }

    public override void EventClickScene(object?[] all_params)
    {
        base.EventClickScene(all_params);
        obj_exp_tips.SetActive(false);
    }

    protected override void Redraw()
    {
        base.Redraw();
        var player = PlayerDataManager.Instance.Player!;
        int next = PlayerDataManager.Instance.GetNextLevelExp();
        lbl_level.Value = $"{player.Level}";
        // A next value of 0 stands for the highest level and must be tested first, as the bar
        // divides by it. With 30 points and 120 needed, the text gets 90 and the bar 0.25.
        lbl_exp_tips.Value = next == 0 ? UtilsFunc.I18n("Max") : UtilsFunc.I18n("barrage.level.1", next - player.Exp);
        bar_exp.Value = next == 0 ? 1 : Math.Clamp(player.Exp / (float)next, 0, 1);
        ShowBombs();
    }

    IEnumerator CountDown()
    {
        // Must be set before ShowBombs, which reads it to swap the picture for the number.
        isBombing = true;
        ShowBombs();
        for (int left = FUSE; left > 0; left--)
        {
            lbl_bomb_tick.Value = $"{left}";
            yield return Wait.Seconds(1);
        }
        isBombing = false;
        Refresh();
    }

    /// <summary>
    /// A countdown that is cut short doesn't reach its own reset, and a flag left set would keep
    /// the bomb's picture hidden.
    /// </summary>
    protected override void OnDisabled() => isBombing = false;

    protected abstract void ShowBombs();

    protected void ShowBombs(string[]? icon, int count)
    {
        // Null keeps the picture that was set before.
        if (icon is not null) img_bomb_sub.SetTexture(icon);
        img_bomb_sub.Node.SetActive(!isBombing);
        obj_bomb_tick.SetActive(isBombing);
        obj_bomb_num.SetActive(!isBombing && count > 0);
        lbl_bomb_num.Value = $"{count}";
    }
}
