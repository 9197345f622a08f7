namespace Town;

/// <summary>The wardrobe on the map. A mark over it says that something new hangs in it.</summary>
[ForBuildings(BuildType.Costume)]
public sealed class BuildCostumeGameObject() : BuildWithBubble("hud_dress_tips", BubbleRule.All,
    (moduleDressUp, ModuleDressUp.EVENT_COSTUME_NEW_UPDATE))
{
    protected override bool HasSomethingToDo => moduleDressUp.GetCostumeNewSign() != 0;

    public override void OnClick() => DressUpView.Show("");
}
