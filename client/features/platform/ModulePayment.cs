namespace Town;

/// <summary>Purchases.</summary>
public sealed class ModulePayment : ModuleBase
{
    public const string EVENT_PAYMENT_UPDATE = nameof(EVENT_PAYMENT_UPDATE), EVENT_PAYLIMIT_NEW = nameof(EVENT_PAYLIMIT_NEW), EVENT_PAYLEVELGIFT_NEW = nameof(EVENT_PAYLEVELGIFT_NEW);

    /// <summary>Whether there is an offer of this kind that the player has not looked at.</summary>
    [Unbuilt] public bool GetPayLevelNew(int type) => false;

    /// <summary>The offer behind the first or the second button; null when there are fewer.</summary>
    [Unbuilt] public RespPayTimeLimit.Info? GetPayTimeInfoByIndex(int index, bool isGuildMine) => null;

    /// <summary>The player has not looked at this pack of an offer.</summary>
    [Unbuilt] public bool IsPayLimitNew(string scheduleId, string tplId) => false;

    /// <summary>The same for any pack of the offers that share the first button.</summary>
    [Unbuilt] public bool HasCombinedPayLimitNew() => false;

    /// <summary>Puts off the next offer: the player is busy.</summary>
    [Unbuilt] public void RefreshCheckCountDown() { }

    /// <summary>Some offers come with a level.</summary>
    [Unbuilt] public void SetPayLevelNew() { }

    public void HandleGemNotEnough() => PaymentView.Show(2, false, false);
}
