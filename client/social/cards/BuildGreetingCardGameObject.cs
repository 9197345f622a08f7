namespace Town;

/// <summary>A stand with a greeting card. A bubble asks the player to write it; then everybody who comes by can read it.</summary>
[ForBuildings(BuildType.Card, BuildType.ShowCard)]
public sealed class BuildGreetingCardGameObject() : BuildWithBubble("hud_greetingcard_tips", BubbleRule.All,
    (moduleGreetingCard, ModuleGreetingCard.EVENT_GREETING_CARD_MAKE), (moduleUser, ModuleUser.EVENT_USER_LEVEL_UP))
{
    string? Card => moduleTpl.GetMapBuildingParamTpl(m_data.resource_id)?.cardId;

    protected override bool HasSomethingToDo => !IsLevelLimited() && Card is { } card && moduleGreetingCard.GetShowCardTips(card);

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        RefreshTips(false);
    }

    public override bool AnswersVisitors => GetBuildType() == (int)BuildType.ShowCard;

    public override void OnClick()
    {
        if (Card is not { } card) return;
        bool isVisit = moduleOtherUser.Viewing;
        if (isVisit && moduleGreetingCard.GetGreetingCardDataByCardId(card) is null) base.OnClick(); // the host has not written it
        else if (!isVisit && IsLevelLimited()) TellLevelNeeded();
        else GreetingCardView.Show(card);
    }
}
