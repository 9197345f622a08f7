namespace Town;

/// <summary>The menu's button for the reward of the current rift, with the time left to reach it. A tap shows the reward.</summary>
public sealed class RiftGiftEntry : MainMenuButton
{
    public MainMenuRiftTips obj_rift_tips;

    public override bool IsOpen => moduleRift.GetRewardRemainTime() >= 1 && moduleRift.IsRiftMap(moduleMap.curMapId);

    public override string Info => UtilsFunc.FormatCooldownTime(moduleRift.GetRewardRemainTime());

    public override IEnumerable<(ModuleBase?, string)> News => [(moduleRift, ModuleRift.EVENT_RIFT_UPDATE)];

    protected override void OnDisabled() => OnClickScene();

    protected override void OnTapped() => obj_rift_tips.Node.SetActive(true);

    public override void OnClickScene() => obj_rift_tips.Node.SetActive(false);
}
