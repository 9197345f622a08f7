using System.Collections;

namespace Town;

/// <summary>A main menu from which bombs are taken, and the three seconds before one goes off.</summary>
public abstract class BombMenu : MainMenuBase
{
    const int FUSE = 3;

    public Node btn_bomb, obj_bomb_num, obj_bomb_tick;
    public Picture img_bomb_sub;
    public Text lbl_bomb_num, lbl_bomb_tick;

    protected bool isBombing { get; private set; }

    /// <summary>A bomb lies on the map. Nothing happens while the menu is away.</summary>
    public static void BombTick()
    {
        if (GUIManager.Instance.GetLayoutData(GUIManager.Instance.MainMenuType)?.LayoutIntance is BombMenu { isShow: true } menu) menu.SafeStartCoroutine(menu.CountDown());
    }

    IEnumerator CountDown()
    {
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

    protected override void OnDisabled() => isBombing = false;

    protected abstract void ShowBombs();

    protected void ShowBombs(string[]? icon, int count)
    {
        if (icon is not null) img_bomb_sub.SetTexture(icon);
        img_bomb_sub.Node.SetActive(!isBombing);
        obj_bomb_tick.SetActive(isBombing);
        obj_bomb_num.SetActive(!isBombing && count > 0);
        lbl_bomb_num.Value = $"{count}";
    }
}
