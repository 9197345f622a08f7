namespace Town;

/// <summary>Greeting cards: one for each stand in the town, made once. Until then the module keeps what the
/// player has chosen so far.</summary>
public sealed class ModuleGreetingCard : ModuleBase
{
    /// <summary>With the card's id.</summary>
    public const string EVENT_GREETING_CARD_MAKE = nameof(EVENT_GREETING_CARD_MAKE);

    /// <summary>Null until the server has told of them.</summary>
    Dictionary<string, GreetingCardData>? _dictGreetingCardData;

    /// <summary>What a new login forgets.</summary>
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

    /// <summary>A card in the making. Whoever changes it changes what will be sent.</summary>
    public GreetingCardData DraftOf(string cardId) =>
        _drafts.TryGetValue(cardId, out var draft) ? draft : _drafts[cardId] = new() { cardId = cardId };

    /// <summary>What can stand there: keys of texts.</summary>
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

    /// <summary>The player's own still waits to be made.</summary>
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
