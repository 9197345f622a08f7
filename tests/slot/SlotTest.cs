namespace Town.Tests;

/// <summary>Base of tests that begin in town while Feather Annie is there.</summary>
public abstract class SlotTest(string ticket = "pillows") : MenuTest(ticket)
{
    /// <summary>The player's state on the server, whatever the screen says.</summary>
    protected RespSlot.Base Truth => Ask(new ReqGetSlotMachineData()).data!.baseData!;

    /// <summary>Waits until this window is open and takes taps, as a player would.</summary>
    protected T Arrive<T>() where T : LayoutBase
    {
        Until(static () => Window<T>() is { isShow: true } && !ModuleSlot.IsBlockingInput && !GUIManager.Instance.IsBusy, 20);
        return Window<T>()!;
    }

    protected SlotView ToMachine()
    {
        moduleSlot.SelectSlotView();
        var view = Arrive<SlotView>();
        Step(150); // whatever she has to say first
        return view;
    }

    protected static bool IsInTown =>
        GUIManager.AllSlotViews.All(static type => GUIManager.Instance.GetLayoutData(type)?.LayoutIntance is null) && !ModuleSlot.IsInSlot
        && !ModuleSlot.IsBlockingInput;
}
