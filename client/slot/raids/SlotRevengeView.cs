/*
 * Lists the rivals and turns the cannon to the one chosen. The list is loaded on opening and again
 * at each revenge update. A tap on a rival goes through Turn, which asks the module to change the
 * target and then swaps this window for the map in attack mode.
 */
namespace Town;

/// <summary>The rivals to whom the cannon can be turned: the one drawn by chance, and everybody who has attacked the player.</summary>
public sealed class SlotRevengeView : LayoutBase
{
    public Node mask, btnClose;
    public GridView gvRevenge;

    [Sample("rivals")]
    public static void Show() => Open<SlotRevengeView>(static view => view.Refresh().Forget());

    public override void OnShow() => Listen(moduleSlot, ModuleSlot.EVENT_REVENGE_UPDATE, () => Refresh().Forget());

    public async Task Refresh()
    {
        var rivals = await moduleView.Load(moduleSlot.GetCachedRevengeData()) ?? [];
        // The window may have been closed during the loading, and a failed load counts as an empty
        // list.
        if (isShow) gvRevenge.Show<SlotRevengeItem>(rivals.Count, (item, i) => item.SetData(rivals[i]));
    }
}

/// <summary>A rival to whom the cannon can be turned.</summary>
public sealed class SlotRevengeItem : Component
{
    public Picture img_avatar, btn_revenge, btn_random;
    public Text lbl_name, lbl_star;

    public void SetData(RespSlot.Revenge data)
    {
        img_avatar.SetFace(data.icon);
        lbl_name.Value = data.name;
        lbl_star.Value = $"{data.stars}";
        bool isCurrent = moduleSlot.IsCurTarget(data.playerId);
        // The type decides which button is there, the last argument only how it looks. A rival who
        // is the current target gets the "off" picture, and so does an owed one who isn't
        // available; a tap on the latter brings a message instead of a new target.
        Show(btn_random, data.type == RespSlot.Revenge.DRAWN, !isCurrent);
        Show(btn_revenge, data.type == RespSlot.Revenge.OWED, !isCurrent && data.isAvailable);
        btn_random.OnTap(() => Turn(data.playerId));
        btn_revenge.OnTap(() => data.isAvailable ? Turn(data.playerId) : Refuse());

        static void Show(Picture button, bool isShown, bool isOn)
        {
            button.Node.SetActive(isShown);
            button.SetSpriteTo(isOn ? "on" : "off"); // it answers all the same
        }

        static Task Refuse()
        {
            RoomWork.Say("ui.slot.tips.target.nobuilding");
            return Task.CompletedTask;
        }
    }

    static async Task Turn(string playerId)
    {
        int visit = ModuleSlot.Visit;
        // After a refusal, or if the visit has changed during the request, the window stays as it
        // is.
        if (!await moduleSlot.GetSlotMachineTargetById(playerId) || visit != ModuleSlot.Visit) return;
        ModuleSlot.SwapWindows(static () =>
        {
            GUIManager.Instance.HideLayout(LayoutType.SlotRevengeView);
            SlotMapView.Show(SlotMapView.ATTACK);
        });
    }
}
