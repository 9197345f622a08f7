/*
 * Offers a menu button that is open while gift sign schedule data exists, names the gift sign
 * update as its news, and opens the login reward view.
 */
namespace Town;

/// <summary>A present for every day of an event.</summary>
public sealed class ActivityLoginRewardEntry : MainMenuButton
{
    protected override LayoutType Window => LayoutType.ActivityLoginRewardView;

    public override bool IsOpen => ZOZire.moduleActivity.GetActivityGiftSignScheduleData() is not null;

    public override IEnumerable<(ModuleBase?, string)> News => [(ZOZire.moduleActivity, ModuleActivity.EVENT_GIFTSIGN_UPDATE)];

    protected override void OnTapped() => ActivityLoginRewardView.Show();
}
