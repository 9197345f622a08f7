using System.Collections;

namespace Town;

/// <summary>Lets rewards fly from where they were won to the counters of its window.</summary>
public sealed class RewardFlyAnimationPart : Component
{
    public enum FlyAnimationType { DirectToEnd, MidToEnd, CustomMidToEnd }

    public RewardCounters counters;
    public Node reward_Item_Root, reward_Item;

    readonly List<Node> _rewardItemList = [];
    readonly List<Routine> _flights = [];
    FlyAnimationType _curType = FlyAnimationType.MidToEnd;
    float _delayTime = 0.3f;

    /// <summary>Milliseconds after which callers go on.</summary>
    public int AnimationDuration => _curType == FlyAnimationType.MidToEnd ? 2300 : 1100;

    protected override void OnStarted()
    {
        reward_Item.SetActive(false);
        reward_Item_Root.GetOrAdd<AlphaGroup>().Hits = false; // taps mean what they fly over
    }

    /// <summary>Flights end here, so what was flying must not hang in the air when the window opens again.</summary>
    protected override void OnDisabled()
    {
        foreach (var cell in _rewardItemList) cell.SetActive(false);
    }

    /// <summary>Starts one flight for each reward. Positions are those of the world; rewards without one start here.</summary>
    /// <param name="delay">Seconds until rewards with <see cref="FlyAnimationType.CustomMidToEnd"/> fly on from their middle.</param>
    public void SetData(List<RewardItemData>? rewards, List<Vector3> starts, FlyAnimationType type, float delay,
        List<Vector3>? middles = null)
    {
        if (rewards is not { Count: > 0 }) return;
        _curType = type;
        _delayTime = delay;
        foreach (var flight in _flights) flight.Stop();
        _flights.Clear();
        for (int i = 0; i < rewards.Count; i++)
        {
            if (i == _rewardItemList.Count) _rewardItemList.Add(reward_Item.Copy(reward_Item_Root));
            var reward = rewards[i];
            var cell = _rewardItemList[i];
            cell.SetActive(false);
            cell.GetOrAdd<RewardItemEx>().SetData(reward.rewardType, reward.rewardId, reward.rewardCount, reward.textColor);
            if (!Node.Active) continue;
            var start = i < starts.Count ? starts[i] : Node.Position;
            var middle = middles is not null && i < middles.Count ? middles[i] : Node.Position;
            _flights.Add(StartRoutine(Fly(cell, start, middle, GetFlyEndTransform(reward).Position)));
        }
        foreach (var spare in _rewardItemList.Skip(rewards.Count)) spare.SetActive(false);
    }

    /// <summary>Lets rewards fly from a copy of this component, so that several groups can at once. Each rests at its own place.</summary>
    public void FlyOver(Node pool, List<RewardItemData> rewards, Vector3 start, float rest, Func<int, Vector3> place)
    {
        var flight = Node.Copy(pool).Get<RewardFlyAnimationPart>()!;
        flight.Node.SetActive(true);
        flight.SetData(rewards, [.. rewards.Select(_ => start)], FlyAnimationType.CustomMidToEnd, rest,
            [.. rewards.Select((_, i) => place(i))]);
    }

    IEnumerator Fly(Node cell, Vector3 start, Vector3 middle, Vector3 end)
    {
        Tweens.Kill(cell);
        cell.Position = start;
        cell.SetActive(true);
        switch (_curType)
        {
            case FlyAnimationType.DirectToEnd:
                yield return Wait.Seconds(0.3f);
                break;
            case FlyAnimationType.MidToEnd:
                yield return Wait.Seconds(0.5f);
                cell.DOMoveParabola(Node.Position, 0.4f);
                yield return Wait.Seconds(0.8f);
                break;
            default:
                cell.DOMoveParabola(middle, 0.4f);
                yield return Wait.Seconds(_delayTime);
                break;
        }
        cell.DOMoveParabola(end, 1);
        yield return Wait.Seconds(1);
        cell.SetActive(false);
        CsNetworkHandler.CheckEnengyChange(false); // the counter rises when the picture lands
    }

    /// <summary>Returns the counter to which a reward flies. A purse flies to that of its content, a bomb to its button,
    /// any other building into the bag.</summary>
    public Node GetFlyEndTransform(RewardItemData reward)
    {
        if (reward.rewardId == $"{BagDataManager.BOMB_BUILD_ID}") return counters.Named(UIItemAnimationManager.BOMB);
        if (reward.rewardType == QMConfig.MAPITEM_TYPE_BUILD) return counters.Named(UIItemAnimationManager.BAG);
        return moduleTpl.GetItemTpl(reward.rewardId) is { logic: QMConfig.ITEM_LOGIC_ADDFINANCE, financeId: var finance }
            ? counters.Of(QMConfig.MAPITEM_TYPE_FINANCE, finance)
            : counters.Of(reward.rewardType, reward.rewardId);
    }

    /// <summary>Hides the cells, and makes new ones for the next flights.</summary>
    public void ClearRewardItemList()
    {
        foreach (var cell in _rewardItemList) cell.SetActive(false);
        _rewardItemList.Clear();
    }
}
