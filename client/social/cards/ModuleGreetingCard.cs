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

    public override Task<bool> OnGameInit() => Load(new ReqGetGreetingCardData(), reply =>
    {
        _dictGreetingCardData = [];
        foreach (var card in reply?.list ?? []) _dictGreetingCardData[card.cardId] = card;
    });

    /// <summary>A card that isn't finished yet. Changes to the record are sent when the card is made.</summary>
    public GreetingCardData DraftOf(string cardId) => _drafts.GetOrAdd(cardId, static id => new() { cardId = id });

    // ---- the single choices

    public string GetLastAppelationId(string cardId) => DraftOf(cardId).appellation;

    public void SetLastAppelationId(string cardId, string id, bool remove) => DraftOf(cardId).appellation = remove ? "" : id;

    public string GetLastSenderId(string cardId) => DraftOf(cardId).sender;

    public void SetLastSenderId(string cardId, string id, bool remove) => DraftOf(cardId).sender = remove ? "" : id;

    /// <summary>The chosen lines by their places, from 0; null while there is none.</summary>
    public Dictionary<int, string>? GetLastMainContentId(string cardId)
    {
        var draft = DraftOf(cardId);
        string[] lines = [draft.mainContent1, draft.mainContent2, draft.mainContent3];
        var chosen = lines.Index().Where(static line => line.Item != "").ToDictionary();
        return chosen.Count > 0 ? chosen : null;
    }

    public void SetLastMainContentId(string cardId, string id, int index, bool remove)
    {
        var draft = DraftOf(cardId);
        if (remove) id = "";
        if (index == 0) draft.mainContent1 = id;
        else if (index == 1) draft.mainContent2 = id;
        else draft.mainContent3 = id;
    }

    /// <summary>The bundle and the name of the chosen picture; null while there is none.</summary>
    public string[]? GetLastOptionalIcon(string cardId) => DraftOf(cardId).optionalIcon is not "" and var icon ? icon.Split('|') : null;

    public void SetLastOptionalIcon(string cardId, string[] icon, bool remove) =>
        DraftOf(cardId).optionalIcon = remove ? "" : string.Join('|', icon);

    // ---- finished cards

    /// <summary>The keys of the texts that can stand in a part of the card.</summary>
    public static string[] GetLanIdByType(string cardId, int type) => (moduleTpl.GetGreetingCard(cardId), type) switch
    {
        ({ } row, QMConfig.GREETINGCARD_LANGUAGE_TYPE_APPELLATION) => row.appellationList,
        ({ } row, QMConfig.GREETINGCARD_LANGUAGE_TYPE_MAINCONTENT) => row.mainContentList,
        ({ } row, QMConfig.GREETINGCARD_LANGUAGE_TYPE_SENDER) => row.senderList,
        _ => []
    };

    /// <summary>The finished card, on a visit that of the host; null while it isn't made.</summary>
    public GreetingCardData? GetGreetingCardDataByCardId(string cardId) =>
        moduleOtherUser.Viewing ? moduleOtherUser.GetOtherGreetingCardData(cardId) : _dictGreetingCardData?.GetValueOrDefault(cardId);

    /// <summary>Whether the player still has to make this card.</summary>
    public bool GetShowCardTips(string cardId) => _dictGreetingCardData?.GetValueOrDefault(cardId) is null;

    /// <param name="mainContent">The lines by their places, from 0.</param>
    /// <param name="optionalIcon">The bundle and the name of the picture, joined with "|".</param>
    public async Task MakeGreetingCard(string cardId, string appellation, Dictionary<int, string> mainContent, string sender,
        string optionalIcon)
    {
        string Line(int line) => mainContent.GetValueOrDefault(line, "");
        var request = new ReqMakeGreetingCard(cardId, appellation, Line(0), Line(1), Line(2), sender, optionalIcon);
        if (await moduleNet.SendOnceAsync(request) is not { } reply) return;
        _dictGreetingCardData?.TryAdd(cardId, reply.data);
        DispatchEvent(EVENT_GREETING_CARD_MAKE, cardId);
    }
}
