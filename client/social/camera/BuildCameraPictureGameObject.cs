/*
 * Shows a tips bubble over a camera whose picture is not yet collected, and on a click opens the
 * picture or leaves the click to the base class.
 */
namespace Town;

/// <summary>A camera in the town. Its bubble stays until the picture is taken.</summary>
[ForBuildings(BuildType.Camera)]
public sealed class BuildCameraPictureGameObject() : BuildWithBubble("hud_camera_tips", BubbleRule.All,
    (moduleCameraPicture, ModuleCameraPicture.EVENT_FOCUSSTAGE_UPDATE))
{
    string? Id => moduleTpl.GetMapBuildingParamTpl(m_data.resource_id)?.cameraId;

    /// <summary>
    /// A camera without stored state counts too, since null does not match the inner pattern.
    /// </summary>
    protected override bool HasSomethingToDo => Id is { } id && moduleCameraPicture.GetCameraPictureData(id) is not { collected: not 0 };

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        RefreshTips(false);
    }

    public override void OnClick()
    {
        if (moduleOtherUser.Viewing) base.OnClick();
        else Look().Forget();
    }

    async Task Look()
    {
        if (Id is not { } id) return;
        // The result is ignored because the store is read again below; if it is still null, the
        // click goes to the base class.
        if (moduleCameraPicture.GetCameraPictureData(id) is null) await Here(moduleCameraPicture.GetPictureStage(id));
        if (moduleCameraPicture.GetCameraPictureData(id) is { collected: 0 }) CameraPictureView.Show(id);
        else base.OnClick();
    }
}
