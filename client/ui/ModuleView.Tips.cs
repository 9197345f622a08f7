namespace Town;

// Tips that say what something is while it is pressed. A node's last binding counts. The tip opens wherever the node is by then.
public partial class ModuleView
{
    /// <summary>Binds a tip that stays open after the press, with a button that leads to where the item can be got.</summary>
    /// <param name="isTop">Whether the tip opens downwards, for nodes near the top of the screen.</param>
    public void BindStaticTipsForItem(Node node, string itemId, string name = "", string desc = "", bool isTop = false, Action? onGo = null,
            string goDesc = "", bool showAs3D = false, int bagType = 1) =>
        Bind(node, null, at => ItemTipsWithGoView.Show(itemId, at, name, desc, isTop, onGo, goDesc, showAs3D, bagType));

    /// <param name="isHide">Whether the tip closes when the finger is lifted.</param>
    /// <param name="held">Whether it opens only after a long press, because a tap does something else.</param>
    public void BindTipsForItem(Node node, string itemId, string name = "", string desc = "", bool isTop = false, bool isHide = true,
            bool showAs3D = false, int bagType = 1, bool held = false) =>
        Bind(node, isHide ? LayoutType.ItemTipsView : null,
            at => ItemTipsView.Show(itemId, at, name, desc, isTop, showAs3D, bagType), held);

    public void BindTipsForReward(Node node, string rewardId, int type, int num, bool isTop = false, bool isHide = true,
            bool showAs3D = false, int bagType = 1, bool held = false) =>
        Bind(node, isHide ? LayoutType.ItemTipsView : null, at =>
        {
            var reward = new RewardItemData(rewardId, type, num);
            ItemTipsView.Show(reward.rewardId, at, Text(reward.nameId), Text(reward.desc), isTop, showAs3D, bagType);
        }, held);

    public void BindCommonTips(Node node, string title, string desc, bool isTop = false, bool isHide = true, string titleHex = "7C7387",
            string descHex = "917E63", bool showAs3D = false, bool held = false) =>
        Bind(node, isHide ? LayoutType.CommonTipsView : null,
            at => CommonTipsView.Show(at, title, desc, isTop, titleHex, descHex, showAs3D), held);

    /// <param name="forceDir">0: towards the middle of the screen, 1: to the left, 2: to the right.</param>
    public void BindCommonHorizontalTips(Node node, string title, string desc, int forceDir = 0, bool isHide = true,
            string titleHex = "633621", string descHex = "917E63", bool showAs3D = false) =>
        Bind(node, isHide ? LayoutType.CommonHorizontalTipsView : null,
            at => CommonHorizontalTipsView.Show(at, title, desc, forceDir, titleHex, descHex, showAs3D));

    /// <param name="yOffset">Raises the bubble above what is pressed.</param>
    public void BindCommonRewardTips(Node node, RewardItemData[] rewards, string title = "", string desc = "", bool isTop = false,
            bool isHide = true, bool showAs3D = false, string numPrefix = "", int yOffset = 0) =>
        Bind(node, isHide ? LayoutType.CommonRewardTipsView : null,
            at => CommonRewardTipsView.Show(rewards, at, title, desc, isTop, showAs3D, numPrefix, yOffset));

    public void BindCommonHorizontalRewardTips(Node node, RewardItemData[] rewards, string title = "", string desc = "", int forceDir = 0,
            bool isHide = true, bool showAs3D = false) =>
        Bind(node, isHide ? LayoutType.CommonHorizontalRewardTipsView : null,
            at => CommonHorizontalRewardTipsView.Show(rewards, at, title, desc, forceDir, showAs3D));

    public void BindGardenSeedTips(Node node, string seedId, bool isTop = false, bool isHide = true) =>
        Bind(node, isHide ? LayoutType.GardenSeedTipsView : null, at => GardenSeedTipsView.Show(seedId, at, isTop));

    /// <summary>Binds a tip that is a part of the same window.</summary>
    /// <param name="fill">Called before it is shown.</param>
    public void BindTipsInWindow(Node node, Node tip, Action? fill = null) =>
        BindTips(node, new(() => tip.Exists() && tip.Active ? tip : null, () => tip.SetActive(false)), _ =>
        {
            fill?.Invoke();
            tip.SetActive(true);
        });

    const float SHORT = 0.3f;
    const float GLANCE = 2;

    /// <summary>How many tips have opened so far, and when the last one did. What is pressed may be bound anew meanwhile.</summary>
    static int _told;
    static double _toldAt;

    /// <summary>How a tip closes.</summary>
    /// <param name="Shown">Gives the tip while it is open.</param>
    sealed record Closing(Func<Node?> Shown, Action Close);

    static void Bind(Node node, LayoutType? closes, Action<Vector3> open, bool held = false) =>
        BindTips(node, closes is { } type
            ? new(() => moduleView.GetLayout(type)?.Node, () => GUIManager.Instance.HideLayout(type))
            : null, open, held);

    /// <param name="closes">The tip to close when the finger is lifted. After a short tap it stays long enough to be read.</param>
    static void BindTips(Node node, Closing? closes, Action<Vector3> open, bool held = false)
    {
        var touches = EventListener.Get(node);
        if (held) touches.onLongPress = Tell;
        else touches.onPress = Tell;

        void Tell(Node _, bool isPressed)
        {
            if (isPressed)
            {
                _toldAt = Clock.Time;
                _told++;
                BubbleExtension.LastPressed = node;
                open(node.Position);
            }
            else if (closes is not null)
            {
                bool isShortTap = !held && !touches.is_drag && touches.onClick is null && Clock.Time - _toldAt < SHORT;
                if (isShortTap) CloseWhenRead(closes, _told).Forget();
                else closes.Close();
            }
        }
    }

    static async Task CloseWhenRead(Closing closes, int tip)
    {
        float words = closes.Shown()?.All<Text>().Sum(static text => Reading.Seconds(text.Value)) ?? 0;
        await Clock.Delay((int)(1000 * MathF.Max(GLANCE, words)));
        if (tip == _told && closes.Shown() is not null) closes.Close();
    }

    static string Text(string key) => key == "" ? "" : UtilsFunc.I18n(key);
}
