namespace Town;

/// <summary>The wardrobe on the map. A mark over it says that something new hangs in it.</summary>
[ForBuildings(BuildType.Costume)]
public sealed class BuildCostumeGameObject : BuildGameObject
{
    readonly PooledHud hud_dress_tips = new("hud_dress_tips");
    bool _listens;

    public override void Init(BaseGameObjectData data)
    {
        base.Init(data);
        _listens = true;
        ZOZire.moduleDressUp.RegistListener(ModuleDressUp.EVENT_COSTUME_NEW_UPDATE, Refresh);
        RefreshTips(false);
    }

    public void Refresh(string name, object?[] param) => RefreshTips(false);

    public override void RefreshTips(bool editEnd, params object?[] objs)
    {
        bool isShown = ZOZire.moduleDressUp.GetCostumeNewSign() != 0 && m_data.status == 0 && !IsEditing(editEnd) && !ZOZire.moduleOtherUser.Viewing && !m_data.IsInFog();
        if (!isShown) hud_dress_tips.Hide();
        else hud_dress_tips.Show(this, tip => tip.OnTap(CheckClick));
    }

    protected override void LateUpdate() => hud_dress_tips.StandOver(this);

    public override void OnClick() => DressUpView.Show("");

    public override void Clear()
    {
        base.Clear();
        hud_dress_tips.Hide();
        if (_listens) ZOZire.moduleDressUp.RemoveListener(ModuleDressUp.EVENT_COSTUME_NEW_UPDATE, Refresh);
        _listens = false;
    }
}
