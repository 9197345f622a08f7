namespace Town;

/// <summary>Letters.</summary>
public sealed class ModuleMail : ModuleBase
{
    public const string EVENT_MAIL_STATUS_UPDATE = nameof(EVENT_MAIL_STATUS_UPDATE), EVENT_MAIL_UPDATE = nameof(EVENT_MAIL_UPDATE);

    /// <summary>The letter of a kind; "" when there is none.</summary>
    [Unbuilt] public string GetGIdByMailId(string mailId) => "";

    /// <summary>One was not read, or its gift not taken.</summary>
    [Unbuilt] public bool needNotify() => false;
}
