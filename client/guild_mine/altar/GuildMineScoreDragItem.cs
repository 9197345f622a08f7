using System.Collections;

namespace Town;

/// <summary>An item that gives points at the guild's altar. It can be dragged there, or held to give one after the other.</summary>
public sealed class GuildMineScoreDragItem : Component
{
    const float BETWEEN = 0.2f, PALE = 0.6f;
    static readonly Color NONE = new(1, 135 / 255f, 54 / 255f), SOME = new(17 / 255f, 238 / 255f, 0);

    public Image icon;
    public Text lbl_num;
    public Node btn_tips;

    GuildMineScoreDragDropItem? _item;
    Routine? _routine;

    /// <summary>Whether it was held, so that letting go is no tap.</summary>
    bool _wasHeld;

    GuildMineScoreDragDropItem Item => _item ??= icon.Get<GuildMineScoreDragDropItem>()!;

    public string ItemId { get; private set; } = "";

    /// <summary>How many the player has, without those on their way to the altar.</summary>
    public int Left => Item.Left;

    protected override void OnCreated()
    {
        icon.Hits = true;
        var touches = EventListener.Get(icon.Node);
        touches.onPress = (_, isPressed) => _wasHeld &= !isPressed;
        touches.onLongPress = (_, isHeld) =>
        {
            _wasHeld |= isHeld;
            _routine?.Stop();
            _routine = isHeld ? StartRoutine(OnPressAddItem()) : null;
        };
        touches.onClick = _ =>
        {
            if (!_wasHeld) Item.OnTapped();
        };
    }

    protected override void OnDisabled() => _routine?.Stop();

    public void SetData(string itemId, GuildMineTabGoal page)
    {
        ItemId = itemId;
        Item.SetData(itemId, page);
        icon.SetTexture(moduleTpl.GetItemTpl(itemId)?.icon);
        icon.Color = Color.White with { A = Left > 0 ? 1 : PALE };
        lbl_num.Value = $"{Left}";
        lbl_num.Color = Left > 0 ? SOME : NONE;
        moduleView.BindTipsForReward(btn_tips, itemId, QMConfig.MAPITEM_TYPE_ITEM, Left);
    }

    IEnumerator OnPressAddItem()
    {
        while (!Item.IsDragged && Item.OnAddScoreItem()) yield return Wait.Seconds(BETWEEN);
    }
}

/// <summary>The icon of an item that gives points, which can be dragged onto the guild's altar.</summary>
public sealed class GuildMineScoreDragDropItem : DragOntoItem
{
    string _itemId = "";
    GuildMineTabGoal? _page;

    /// <summary>How many have been given without an answer from the server yet, and how many were left then.</summary>
    int _underWay, _left;

    /// <summary>How many are left. It is counted here while answers are missing, as the server may have taken some already.</summary>
    public int Left => _underWay > 0 ? _left : moduleItem.GetItemCount(_itemId);

    public void SetData(string itemId, GuildMineTabGoal page) => (_itemId, _page) = (itemId, page);

    protected override Node? Target => _page?.imageAltar.Node;

    protected override void OnDropped(Vector3 from) => Give(from);

    /// <summary>Says how to give something or, if the player has none, where there is more.</summary>
    public void OnTapped()
    {
        if (Left < 1) ItemTipsWithGoView.Show(_itemId, Node.Position);
        else moduleView.ShowStaticTipsWithId("ui.dream.pillow.hint");
    }

    /// <returns>False if there is none left, or if nothing can be given now.</returns>
    public bool OnAddScoreItem() => Give(Node.Position);

    bool Give(Vector3 from)
    {
        if (_page is not { } page || _itemId == "") return false;
        if (Left < 1)
        {
            moduleView.ShowStaticTipsWithId(CommonTexts.TOO_FEW);
            return false;
        }
        if (!page.Accepts()) return false;
        page.surface.SetIcons(_itemId.ToInt(), from);
        SoundManager.Instance.PlayEffect("general_confirm");
        Send().Forget();
        return true;
    }

    async Task Send()
    {
        _left = Left - 1;
        _underWay++;
        _page!.Refresh();
        await moduleGuildMine.GuildMineUpgradeScoreBuilding(_itemId, 1);
        _underWay--;
        if (this.Exists()) _page.Refresh();
    }
}
