namespace Town;

/// <summary>Greeting cards: one for each stand in the town, made once. Until then the module keeps what the
/// player has chosen so far.</summary>
public sealed class ModuleGreetingCard : ModuleBase
{
    /// <summary>Raised when a card was made, with its id.</summary>
    public const string EVENT_GREETING_CARD_MAKE = nameof(EVENT_GREETING_CARD_MAKE);

    /// <summary>The finished cards; null until the server has sent them.</summary>
    Dictionary<string, GreetingCardData>? _dictGreetingCardData;

    /// <summary>Cards that aren't finished yet. A new login forgets them.</summary>
    readonly Dictionary<string, GreetingCardData> _drafts = [];

    public override void ClearUserCache()
    {
        _dictGreetingCardData = null;
        _drafts.Clear();
    }

    public override Task<bool> OnGameInit() => Load(["getGreetingCardData"], replies =>
    {
        _dictGreetingCardData = [];
        foreach (var card in Json.Read<RespGreetingCardData>(replies[0])?.list ?? []) _dictGreetingCardData[card.cardId] = card;
    });

    /// <summary>A card that isn't finished yet. Changes to the record are sent when the card is made.</summary>
    public GreetingCardData DraftOf(string cardId) =>
        _drafts.TryGetValue(cardId, out var draft) ? draft : _drafts[cardId] = new() { cardId = cardId };

    /// <summary>The keys of the texts that can stand in a part of the card.</summary>
    public static string[] GetLanIdByType(string cardId, int type) => (ZOZire.moduleTpl.GetGreetingCard(cardId), type) switch
    {
        ({ } row, QMConfig.GREETINGCARD_LANGUAGE_TYPE_APPELLATION) => row.appellationList,
        ({ } row, QMConfig.GREETINGCARD_LANGUAGE_TYPE_MAINCONTENT) => row.mainContentList,
        ({ } row, QMConfig.GREETINGCARD_LANGUAGE_TYPE_SENDER) => row.senderList,
        _ => []
    };

    /// <summary>The finished card, on a visit that of the host; null while it isn't made.</summary>
    public GreetingCardData? GetGreetingCardDataByCardId(string cardId) =>
        ZOZire.moduleOtherUser.Viewing
            ? ZOZire.moduleOtherUser.GetOtherGreetingCardData(cardId)
            : _dictGreetingCardData?.GetValueOrDefault(cardId);

    /// <summary>Whether the player still has to make this card.</summary>
    public bool GetShowCardTips(string cardId) => _dictGreetingCardData?.GetValueOrDefault(cardId) is null;

    public async Task MakeGreetingCard(GreetingCardData card)
    {
        var request = new
        {
            op = "makeGreetingCard", card.cardId, card.appellation, card.mainContent1, card.mainContent2, card.mainContent3, card.sender,
            card.optionalIcon
        };
        if (await ZOZire.moduleNet.SendOnceAsync<RespMakeGreetingCardData>(request) is not { } reply) return;
        _dictGreetingCardData?.TryAdd(card.cardId, reply.data);
        DispatchEvent(EVENT_GREETING_CARD_MAKE, card.cardId);
    }
}
