namespace Town;

// Visits to the machine, and what can be tapped meanwhile. Spins, shots, digs and builds consist of many waits. After each of them the code
// must ask whether the same visit still lasts, or it would open its next window over the town.
public partial class ModuleSlot
{
    const float FADE_SPEED = 1.5f, DARKNESS = 0.75f, DAWN = 1 / (2 * FADE_SPEED);
    const int LATEST_MS = 1000;

    static IDisposable? _held;

    static ModuleSlot() => Input.Unblocked += static () => moduleSlot?.DispatchEvent(EVENT_BLOCK_DISABLED);

    /// <summary>Whether the machine goes on spinning by itself. This lasts through a trip to another fort and back.</summary>
    public static bool AutoPlay;

    /// <summary>Whether the player is in the machine's windows, which take every touch.</summary>
    public static bool IsInSlot { get => InputManager.IsMapAway; set => InputManager.IsMapAway = value; }

    /// <summary>The number of the current visit. It changes when the visit is over.</summary>
    public static int Visit { get; private set; }

    /// <summary>Whether taps are ignored, as while something turns or flies, or while it is dark.</summary>
    public static bool IsBlockingInput { get => Input.IsBlocked; set => Input.Block(ref _held, value); }

    /// <summary>Puts other windows in the place of those that are open, behind a moment of darkness.
    /// Nothing can be tapped until the picture is back.</summary>
    public static void SwapWindows(Action change)
    {
        int visit = Visit;
        // It is dark already, or a story has a circle of light: there is nothing to wait for.
        if (StoryMask.instance is { Node.Active: true })
        {
            change();
            return;
        }
        bool hasChanged = false;
        var dark = Input.Block();
        StoryMask.Black(FADE_SPEED, Change, canOverride: false, forceMidTime: DARKNESS);
        Insist().Forget();

        void Change()
        {
            if (hasChanged) return;
            hasChanged = true;
            try { if (visit == Visit && moduleNet.isConnected) change(); } // without a connection the player is on the way to the title
            finally { Brighten().Forget(); }
        }

        // A story may take the mask for itself before it is dark, and then the change would never come.
        async Task Insist()
        {
            await Delay(LATEST_MS);
            Change();
        }

        async Task Brighten()
        {
            using (dark) await Delay((int)((DARKNESS + DAWN) * 1000));
        }
    }

    /// <summary>Waits for a while.</summary>
    /// <returns>Whether the same visit still lasts.</returns>
    public static async Task<bool> Pause(int milliseconds)
    {
        int visit = Visit;
        await Delay(milliseconds);
        return visit == Visit;
    }

    public override void OnWindowsClosing(IReadOnlyCollection<LayoutType> except)
    {
        if (GUIManager.AllSlotViews.Except(except).Any(moduleView.IsOpenOrComing)) SlotMachineExit().Forget();
    }

    public Task<bool> SlotMachineEnter()
    {
        GUIManager.Instance.HideMainMenu();
        MapCameraController.instance.OrNull()?.SetMapCameraDisplay(false);
        IsInSlot = true;
        _isPopupWindow = false;
        return moduleNet.SendOnceAsync(new ReqSlotMachineEnter());
    }

    public Task<bool> SlotMachineExit()
    {
        Visit++;
        AutoPlay = false;
        SoundManager.Instance.RemoveRapidEffect("slot_spin");
        GUIManager.Instance.ShowMainMenu();
        MapCameraController.instance.OrNull()?.SetMapCameraDisplay(true);
        IsInSlot = false;
        return moduleNet.SendOnceAsync(new ReqSlotMachineExit());
    }
}
