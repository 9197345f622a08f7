namespace Town;

/// <summary>A camera in the town. Its bubble stays until the picture is taken.</summary>
[ForBuildings(BuildType.Camera)]
public sealed class BuildCameraPictureGameObject() : BuildWithBubble("hud_camera_tips", BubbleRule.All,
    (ZOZire.moduleCameraPicture, ModuleCameraPicture.EVENT_FOCUSSTAGE_UPDATE))
{
    static ModuleCameraPicture CameraPicture => ZOZire.moduleCameraPicture;

    string? Id => ZOZire.moduleTpl.GetMapBuildingParamTpl(m_data.resource_id)?.para1;

    protected override bool HasSomethingToDo => Id is { } id && CameraPicture.GetCameraPictureData(id) is not { collected: not 0 };

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        RefreshTips(false);
    }

    public override void OnClick()
    {
        if (ZOZire.moduleOtherUser.Viewing) base.OnClick();
        else Look().Forget();
    }

    async Task Look()
    {
        if (Id is not { } id) return;
        if (CameraPicture.GetCameraPictureData(id) is null) await Here(CameraPicture.GetPictureStage(id));
        if (CameraPicture.GetCameraPictureData(id) is { collected: 0 }) CameraPictureView.Show(id);
        else base.OnClick();
    }
}
