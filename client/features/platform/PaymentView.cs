namespace Town;

/// <summary>The shop for money and gems.</summary>
public sealed class PaymentView : LayoutBase
{
    public static void Show(int moneyType, int isExtended, int activityId) => Log.Warning("there is no shop yet");
}
