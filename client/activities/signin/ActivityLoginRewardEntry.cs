namespace Town;

/// <summary>The menu's button for the gifts of an event, one for each day.</summary>
public sealed class ActivityLoginRewardEntry : MainMenuButton
{
    public override bool IsOpen => moduleActivity.GetActivityGiftSignScheduleData() is not null;

    public override IEnumerable<(ModuleBase?, string)> News => [(moduleActivity, ModuleActivity.EVENT_GIFTSIGN_UPDATE)];

    protected override void OnTapped() => ActivityLoginRewardView.Show();
}
