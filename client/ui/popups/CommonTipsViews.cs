namespace Town;

/// <summary>A window that only tells. Whoever taps a button beside it means that.</summary>
public abstract class Note : LayoutBase
{
    protected override void CloseByHand()
    {
        Hide();
        if (Input.Touches.Count > 0) EventListener.TapBeside();
    }
}

/// <summary>A bubble that says what something is. Its tail stands on the point that asked, and a tap beside it closes it.</summary>
public abstract class CommonTips : Note
{
    public Node mask;

    /// <summary>Stands on the point. The bubble hangs on a frame in it that can be turned over; the words in it are turned back.</summary>
    public Node tips_obj, trans_root, obj_text;

    public Text lbl_title, lbl_desc;

    public override void OnHide() => Tweens.Kill(tips_obj);

    /// <summary>Horizontal ones open towards the middle of the screen, unless somebody says where: 1 to the left, 2 to the right.</summary>
    protected static Vector3 Aside(int forceDir, Vector3 pos) => new(forceDir == 2 || forceDir == 0 && pos.X <= 0 ? 1 : -1, 1, 1);

    /// <summary>Call it when all words are there: it keeps them on the screen.</summary>
    protected void Place(Vector3 pos, Vector3 side) => Place(pos, () =>
    {
        trans_root.LocalScale = obj_text.LocalScale = side;
        obj_text.Parent!.KeepOnScreen();
    });

    /// <summary>The same for one that stands on the point, or hangs below it.</summary>
    protected void Place(Vector3 pos, bool hangs) => Place(pos, () => BubbleExtension.StandOrHang(trans_root, obj_text, pos, hangs));

    void Place(Vector3 pos, Action turn)
    {
        Tweens.Kill(tips_obj);
        tips_obj.Position = pos;
        tips_obj.LocalScale = Vector3.One;
        turn();
        tips_obj.Grow();
    }

    protected void Write(string title, string desc, string titleHex, string descHex)
    {
        Write(lbl_title, title, titleHex);
        Write(lbl_desc, desc, descHex);
    }

    static void Write(Text label, string text, string hex)
    {
        label.Node.SetActive(text != "");
        label.Value = text;
        label.Color = UtilsFunc.ParseColor(hex, label.Color) with { A = 1 };
    }
}

/// <summary>A few words above or below a thing.</summary>
public sealed class CommonTipsView : CommonTips
{
    public static void Show(Vector3 pos, string title = "", string desc = "", bool isTop = false, string titleHex = "7C7387",
            string descHex = "917E63", bool showAs3D = false) =>
        Open<CommonTipsView>(view =>
        {
            view.Write(title, desc, titleHex, descHex);
            view.Place(pos, isTop);
        }, showAs3D);
}

/// <summary>A few words beside a thing. Its colours are its own, whatever is asked for.</summary>
public sealed class CommonHorizontalTipsView : CommonTips
{
    public static void Show(Vector3 pos, string title = "", string desc = "", int forceDir = 0, string titleHex = "633621",
            string descHex = "917E63", bool showAs3D = false) =>
        Open<CommonHorizontalTipsView>(view =>
        {
            view.Write(title, desc, "633621", "917E63");
            view.Place(pos, Aside(forceDir, pos));
        }, showAs3D);
}

/// <summary>Words and what can be won.</summary>
public abstract class CommonRewardTips : CommonTips
{
    public CommonItem[] reward_items;

    /// <summary>Stands for all that there is no room for.</summary>
    public Node unknown_reward;

    /// <summary>The pictures of before must not flash.</summary>
    public override void OnShow()
    {
        foreach (var item in reward_items) item.item_icon?.SetTexture();
    }

    protected void Fill(RewardItemData[] rewards, string numPrefix)
    {
        bool isMore = rewards.Length > reward_items.Length;
        int shown = isMore ? reward_items.Length - 1 : rewards.Length;
        for (int i = 0; i < reward_items.Length; i++)
        {
            reward_items[i].Node.SetActive(i < shown);
            if (i < shown) reward_items[i].SetData(rewards[i], bindTips: false, num_prefix: numPrefix);
        }
        unknown_reward.SetActive(isMore);
    }
}

/// <summary>Words and rewards above or below a thing. It is as wide as its rewards need.</summary>
public sealed class CommonRewardTipsView : CommonRewardTips
{
    public Node width_root;

    /// <param name="yOffset">Lifts the bubble off the thing.</param>
    public static void Show(RewardItemData[] rewards, Vector3 pos, string title = "", string desc = "", bool isTop = false,
            bool showAs3D = false, string numPrefix = "", int yOffset = 0) =>
        Open<CommonRewardTipsView>(view =>
        {
            if (rewards.Length > 0) view.width_root.Rect.Width = rewards.Length switch { 1 => 300, 2 => 380, _ => 460 };
            view.Write(title, desc, "7C7387", "917E63");
            view.Fill(rewards, numPrefix);
            view.Place(pos + new Vector3(0, (isTop ? -yOffset : yOffset) * view.Node.WorldScale.Y, 0), isTop);
        }, showAs3D);
}

/// <summary>Words and rewards beside a thing.</summary>
public sealed class CommonHorizontalRewardTipsView : CommonRewardTips
{
    public static void Show(RewardItemData[] rewards, Vector3 pos, string title = "", string desc = "", int forceDir = 0,
            bool showAs3D = false) =>
        Open<CommonHorizontalRewardTipsView>(view =>
        {
            view.Write(title, desc, "633621", "917E63");
            view.Fill(rewards, "x");
            view.Place(pos, Aside(forceDir, pos));
        }, showAs3D);
}

/// <summary>The base of tips that live inside another window. Whoever has more to say fills it and then calls <see cref="Show"/>.</summary>
public class GuildActTipsSimple : Component
{
    /// <summary>Covers the screen: a tap on it closes the tip.</summary>
    public Node mask;

    /// <summary>Moves onto what was tapped.</summary>
    public Node root;

    public virtual void Show(Node target, params object?[] param)
    {
        mask.TakesAway(Hide);
        mask.SetActive(true);
        root.Position = target.Position;
        Node.SetActive(true);
    }

    public virtual void Hide()
    {
        Node.SetActive(false);
        mask.SetActive(false);
    }
}
