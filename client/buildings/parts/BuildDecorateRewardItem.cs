namespace Town;

/// <summary>One step of the reward strip, for a certain number of parts. Some rewards are parts that fly to the building.</summary>
public sealed class BuildDecorateRewardItem : Component
{
    const int WHILE_IT_IS_SHOWN = 2000; // milliseconds
    const string UNLOCKS_PART = QMConfig.ITEM_LOGIC_UNLOCK_PART;

    public string placeId = "";

    /// <summary>The sign for a reward that unlocks a part, the one for any other reward, and the part that flies to the building.</summary>
    public Image rawIcon, imageDot, rawPart;
    public Node claimed;

    string _buildId = "", _rewardId = "";
    int _rewardIdx = -1, _needCount;
    TplMapBuildingPart? _partTpl;
    Tween? _tween;

    [ForScripts] public int rewardIndex => _rewardIdx;

    BuildDecorateView Window => Node.GetAbove<BuildDecorateView>()!;

    protected override void OnCreated() => Node.OnTap(() => Window.rewardTips.Show(Node, _rewardId));

    /// <param name="rewardId">Empty when this step brings nothing.</param>
    public void SetData(string buildId, int rewardIdx, int needCount, string rewardId)
    {
        _buildId = buildId;
        _rewardIdx = rewardIdx;
        _needCount = needCount;
        _rewardId = rewardId;
        _tween?.Kill();
        _tween = null;
        _partTpl = rewardId == "" ? null : PartOf(moduleTpl.GetRewardLib(rewardId));
        rawPart.Node.SetActive(false);
        rawIcon.Node.SetActive(_partTpl is not null);
        imageDot.Node.SetActive(rewardId != "" && _partTpl is null);
        if (_partTpl is not null) rawPart.SetTexture(_partTpl.icon);
    }

    static TplMapBuildingPart? PartOf(TplRewardLib? reward) => reward is null ? null : (
        from entry in reward.Rewards
        where entry.Type == QMConfig.MAPITEM_TYPE_ITEM
        let item = moduleTpl.GetItemTpl(entry.Id)
        where item is { logic: UNLOCKS_PART }
        select moduleTpl.GetMapBuildingPartTpl(item.partId)).FirstOrDefault();

    bool IsClaimed => moduleMapBuilding.IsUnlockRewardGet(_buildId, _rewardIdx);

    public void RefreshStatus() => claimed.SetActive(IsClaimed);

    public bool CanGetReward() =>
        _buildId != "" && _rewardId != "" && !IsClaimed && moduleMapBuilding.GetUnlockedFreeTypeCount(_buildId) >= _needCount;

    public async Task GetReward()
    {
        if (!await moduleMapBuilding.GetBuildingPartUnlockReward(_buildId, _rewardIdx)) return;
        await Clock.Delay(WHILE_IT_IS_SHOWN);
        if (this.Exists() && Node.Active && _partTpl is { } part) await Fly(part);
    }

    /// <summary>Lets the part fly from its step to the building, where it then stands.</summary>
    Task Fly(TplMapBuildingPart part)
    {
        rawPart.Node.SetActive(true);
        rawPart.Color = new(1, 1, 1, 0);
        rawPart.Node.Rect.AnchoredPosition = Vector2.Zero;
        _tween?.Kill();
        _tween = Tweens.Sequence(rawPart)
            .Append(rawPart.Fade(1, 1))
            .Append(rawPart.Node.Move(Window.flyTarget.Position, 0.5f).SetEase(Ease.InOutSine))
            .AppendCall(() => Window.ShowBuildItemPart(placeId, part.id))
            .Append(rawPart.Fade(0, 0.5f))
            .OnEnd(() => rawPart.Node.SetActive(false));
        return _tween.Task;
    }
}
