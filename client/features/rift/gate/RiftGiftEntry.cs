namespace Town;

/// <summary>The main menu's entry for the reward of the yawn in which the player is: how long it still waits, and what it is.</summary>
public sealed class RiftGiftEntry : MainMenuButton
{
    public MainMenuRiftTips obj_rift_tips;

    protected override LayoutType Window => LayoutType.RiftRewardView;

    public override bool IsOpen => ZOZire.moduleRift.GetRewardRemainTime() >= 1 && ZOZire.moduleRift.IsRiftMap(ZOZire.moduleMap.curMapId);

    public override string Info => UtilsFunc.FormatCooldownTime(ZOZire.moduleRift.GetRewardRemainTime());

    public override IEnumerable<(ModuleBase?, string)> News => [(ZOZire.moduleRift, ModuleRift.EVENT_RIFT_UPDATE)];

    protected override void OnDisabled() => OnClickScene();

    protected override void OnTapped() => obj_rift_tips.Node.SetActive(true);

    public override void OnClickScene() => obj_rift_tips.Node.SetActive(false);
}
