namespace Town;

/// <summary>Floats over a cell of the map until the player taps it: a friend's gift.</summary>
public class hud_float_object : hud_base
{
    const float CLOSEST_VIEW = 15;

    public Image icon;

    FriendData? _data;

    public TplFloatObject tpl { get; private set; } = new();

    public void SetData(TplFloatObject tpl, List<object> param)
    {
        this.tpl = tpl;
        Node.OnTap(OnClick);
        Refresh(param);
    }

    protected virtual void Refresh(List<object> param)
    {
        _data = param.FirstOrDefault() as FriendData;
        icon.SetFace(_data?.accountId == QMConfig.ACCOUNT_NPC ? moduleOtherUser.GetNPCIcon() : _data?.icon);
    }

    protected virtual void OnClick()
    {
        if (_data is { } friend)
        {
            moduleFriend.AccpetFriendsGift(friend.accountId, worldPos);
            string name = moduleFriend.GetFriendDataById(friend.accountId)?.name ?? friend.name; // it may have changed since
            GUIManager.Instance.HUDController?.AddTips(worldPos, name, "default");
        }
        Hide();
    }

    public void Hide() => GUIManager.Instance.HUDController?.RemoveFloatObj(this);

    /// <summary>Keeps it as large as the things around it on the map.</summary>
    public override void UpdatePosition()
    {
        base.UpdatePosition();
        float share = CLOSEST_VIEW / MapCameraController.instance.ZDistance;
        Node.LocalScale = new(share, share, 1);
    }
}
