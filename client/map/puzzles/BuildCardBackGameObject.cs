using static Town.RespEnterMap.TurnOverCard;

namespace Town;

/// <summary>A card that lies face down. Two at a time are turned; a pair leaves the map.</summary>
[ForBuildings(BuildType.CardBack)]
public class BuildCardBackGameObject : BuildGameObject
{
    const int LOOK = 1000, PAUSE = 500;
    const string BACK = "m_b_pfb2101005";

    RespEnterMap.TurnOverCard? Card => moduleMap.GetTurnOverCardByItemId($"{GetID()}");

    /// <summary>Counts a card that was left face up as turned.</summary>
    protected override void OnStarted()
    {
        if (Card is not { status: FACE_UP }) return;
        moduleMap.StartTurnCard();
        moduleMap.EndTurnCard();
    }

    protected override string LookOfTheMoment(BaseGameObjectData data) => moduleMap.GetTurnOverCardByItemId($"{data.id}") switch
    {
        null or { status: MATCHED } => BACK,
        { status: FACE_UP } card => card.resName,
        _ => ""
    };

    public override void OnClick() => Turn().Forget();

    async Task Turn()
    {
        var module = moduleMap;
        if (Card is not { status: FACE_DOWN } card || module.IsTurningCard()) return;
        string mapId = module.curMapId;
        module.StartTurnCard();
        card.status = FACE_UP;
        GUIManager.Instance.HUDController?.Hide3DTips(); // what the last card has explained may stand in front of this one
        this.Touch();
        SoundManager.Instance.PlayEffect("place");
        this.Spin(() => SetModelName(card.resName)).Forget();
        await Clock.Delay(LOOK);
        if (!module.IsStillOn(mapId)) return;
        await module.OpenCard(mapId, card.itemId);
        await Clock.Delay(PAUSE);
        module.EndTurnCard();
    }
}
