namespace Town;

/// <summary>The wardrobe on the map. A mark over it says that something new hangs in it.</summary>
[ForBuildings(BuildType.Costume)]
public sealed class BuildCostumeGameObject : BuildGameObject
{
    readonly PooledHud hud_dress_tips = new("hud_dress_tips");

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        Listen(ZOZire.moduleDressUp, ModuleDressUp.EVENT_COSTUME_NEW_UPDATE, Refresh);
        RefreshTips(false);
    }

    public void Refresh(string name, object?[] param) => RefreshTips(false);

    public override void RefreshTips(bool editEnd, params object?[] objs)
    {
        bool isShown = ZOZire.moduleDressUp.GetCostumeNewSign() != 0 && m_data.status == 0 && !IsEditing(editEnd)
            && !ZOZire.moduleOtherUser.Viewing && !m_data.IsInFog();
        if (!isShown) hud_dress_tips.Hide();
        else hud_dress_tips.Show(this, tip => tip.OnTap(CheckClick));
    }

    public override void OnClick() => DressUpView.Show("");
}
