/*
 * A tap on the box opens a tip and a tap on the background shuts it. SetRewardDatas fills the tip
 * from a pool of cells that grows when needed and never shrinks.
 */
namespace Town;

/// <summary>A box that says on a tap what is in it.</summary>
public sealed class RewardBoxTipsItem : Component
{
    public Node boxBtn, clickBg, tipsRoot, rewardRoot, rewardItemObj;

    readonly List<Node> _curItemObjList = [];

    protected override void OnStarted()
    {
        boxBtn.OnTap(() => tipsRoot.SetActive(true));
        clickBg.LeadsBack(() => tipsRoot.SetActive(false));
    }

    public void SetRewardDatas(List<RewardItemData> list)
    {
        // The cells are copies of this node, so it stays hidden itself; copies beyond the end of
        // the list are switched off and kept.
        rewardItemObj.SetActive(false);
        while (_curItemObjList.Count < list.Count) _curItemObjList.Add(rewardItemObj.Copy(rewardRoot));
        for (int i = 0; i < _curItemObjList.Count; i++)
        {
            _curItemObjList[i].SetActive(i < list.Count);
            if (i < list.Count)
                _curItemObjList[i].Get<RewardItemEx>()!.SetData(list[i].rewardType, list[i].rewardId, list[i].rewardCount, "ffffff");
        }
        tipsRoot.SetActive(false);
    }
}
