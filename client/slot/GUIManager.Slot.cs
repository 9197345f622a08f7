namespace Town;

public partial class GUIManager
{
    /// <summary>Leaves the slot machine while the screen goes dark for a moment.</summary>
    public void HideAllSlotView()
    {
        ModuleSlot.SwapWindows(Leave);

        void Leave()
        {
            Hide(AllSlotViews);
            moduleSlot.SlotMachineExit().Forget(); // before the next line: what is completed there must find the visit over
            Tweens.CompleteAll();
            HUDController?.Hide3DTips();
            HUDController?.HideUITips();
            ModuleSlot.IsBlockingInput = false;
        }
    }
}
