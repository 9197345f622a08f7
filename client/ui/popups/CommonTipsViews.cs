namespace Town;

/// <summary>A window that only tells something. A tap on a button beside it closes it and presses that button.</summary>
public abstract class Note : LayoutBase
{
    protected override void CloseByHand()
    {
        Hide();
        if (Input.Touches.Count > 0) EventListener.TapBeside();
    }
}

/// <summary>A tooltip: a bubble that says what something is. Its tail points there, and a tap beside it closes it.</summary>
public abstract class CommonTips : Note
{
    public Node mask;

    /// <summary>Stands on the point. The bubble hangs on a frame in it that can be mirrored; the words in it are mirrored back.</summary>
    public Node tips_obj, trans_root, obj_text;

    public Text lbl_title, lbl_desc;

    public override void OnHide() => Tweens.Kill(tips_obj);

    /// <summary>The scale that turns a horizontal bubble towards the middle of the screen,
    /// or as <paramref name="forceDir"/> says: 1 to the left, 2 to the right.</summary>
    protected static Vector3 Aside(int forceDir, Vector3 pos) => new(forceDir == 2 || (forceDir == 0 && pos.X <= 0) ? 1 : -1, 1, 1);

    /// <summary>Places the bubble and keeps it on the screen. Call it when all words are there.</summary>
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

/// <summary>A few words beside a thing. Its colours are fixed, whatever is passed in.</summary>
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

    /// <summary>Stands for all rewards for which there is no room.</summary>
    public Node unknown_reward;

    /// <summary>Clears the pictures of the last time, so that they don't flash up.</summary>
    public override void OnShow()
    {
        foreach (var item in reward_items) item.item_icon?.SetTexture();
    }

    protected void Fill(RewardItemData[] rewards, string numPrefix)
    {
        bool isMore = rewards.Length > reward_items.Length;
        int shown = isMore ? reward_items.Length - 1 : rewards.Length;
        reward_items.Show(shown, (cell, i) => cell.SetData(rewards[i], bindTips: false, num_prefix: numPrefix));
        unknown_reward.SetActive(isMore);
    }
}

/// <summary>Words and rewards above or below a thing. It is as wide as its rewards need.</summary>
public sealed class CommonRewardTipsView : CommonRewardTips
{
    public Node width_root;

    /// <param name="yOffset">Raises the bubble above the thing.</param>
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

/// <summary>The base of tips inside another window. Subclasses with more to say fill it in and then call <see cref="Show"/>.</summary>
public class GuildActTipsSimple : Component
{
    /// <summary>Covers the screen: a tap on it closes the tip.</summary>
    public Node mask;

    /// <summary>Moves onto what was tapped.</summary>
    public Node root;

    public virtual void Show(Node target, params object?[] param)
    {
        mask.Closes(Hide);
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
