namespace Town;

/// <summary>Announces the last gift of a round. A tap leads to the prizes, where it waits.</summary>
public sealed class LoginFinalRewardView : LayoutBase
{
    public Node mask, btn_display;

    public override void OnShow()
    {
        mask.OnTap(Go);
        btn_display.OnTap(Go);
    }

    void Go()
    {
        Hide();
        GUIManager.Instance.ShowLayout(LayoutType.PrizeClaimView);
    }
}
