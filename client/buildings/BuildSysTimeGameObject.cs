/*
 * Sets up the hud_systime_time found in the current model, inactive children included, after Init
 * and after each model change, and flips it when the style is 1.
 */
namespace Town;

/// <summary>A clock that shows the server's time.</summary>
[ForBuildings(BuildType.SystemTime)]
public sealed class BuildSysTimeGameObject : BuildGameObject
{
    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        SetData();
    }

    public override void OnModelChanged()
    {
        base.OnModelChanged();
        SetData();
    }

    void SetData() => current_child_obj.OrNull()?.GetBelow<hud_systime_time>(inactiveToo: true)?.SetData(flip: GetStyle() == 1);
}
