/*
 * Shows one place of the shop and lets the player buy what lies there. SetData reads the offer at
 * an index into the fields and redraws everything from it; Refresh decides how a change reaches
 * the screen: by a flip, by fading to the sold picture, or at once. Both animations lead back to
 * SetData with the stored index, so SetData has to run first. Meanwhile _isFlipping or isFading
 * keeps _OnBuy from acting.
 */
namespace Town;

/// <summary>A place in the maze's shop: what lies there, or that it is sold.</summary>
public sealed class MazeTabShopItem : Component
{
    [Serializable]
    public sealed class ShowItem
    {
        public Picture image;
        public Text count;
    }

    const float HALF_A_FLIP = 0.3f, OUT = 1, IN = 0.3f;

    public Node btnBuy, imgFinish, panelGoods;
    public Text txtCost;
    public ShowItem[] items = [];

    string _goodsId = "";
    int _index = -1;
    TplMazeGoodsLib? _tpl;
    bool _isFlipping;

    public bool isFading { get; private set; }

    protected override void OnCreated() => btnBuy.OnTap(_OnBuy);

    /// <param name="restore">Whether to end any animation that is running.</param>
    public void SetData(int index, bool restore)
    {
        _index = index;
        _goodsId = moduleMaze.GetGoodsIds()?.ElementAtOrDefault(index) ?? "";
        isFading = false;
        // Fading out leaves these pieces transparent, so a place used again would stay invisible
        // without this.
        foreach (var piece in (Node[])[panelGoods, btnBuy, imgFinish]) AlphaControl.Get(piece).SetAlpha(1);
        if (restore)
        {
            Tweens.Kill(Node);
            _isFlipping = false;
            Node.LocalScale = Vector3.One;
        }
        _tpl = moduleTpl.GetMazeGoodsTpl(_goodsId);
        btnBuy.SetActive(_tpl is not null);
        imgFinish.SetActive(_tpl is null);
        RewardItemData?[] rewards = _tpl?.RewardItems ?? [];
        // Rewards A, B, C become A, null, B, C: the second slot is hidden, and B and C take the
        // third and fourth.
        if (rewards.Length == 3) rewards = [rewards[0], null, .. rewards[1..]]; // one above, two below
        for (int i = 0; i < items.Length; i++) Show(items[i], rewards.ElementAtOrDefault(i));
        txtCost.Value = $"{_tpl?.costNum}";
        ShowWhetherEnough();
    }

    /// <summary>
    /// Without a row the cost is null, the comparison is false and the colour is normal.
    /// </summary>
    public void ShowWhetherEnough() => txtCost.SetColorTo(_tpl?.costNum > Buttons ? "nocoin" : "normal");

    static int Buttons => moduleItem.CountInMainBag(moduleMaze.CostItemId);

    static void Show(ShowItem place, RewardItemData? reward)
    {
        place.count.Node.Parent!.SetActive(reward is not null);
        if (reward is null) return;
        place.image.SetTexture(reward.icon);
        place.count.Value = $"x{reward.rewardCount}";
        moduleView.BindTipsForReward(place.image.Node, reward.rewardId, reward.rewardType, reward.rewardCount, isHide: true);
    }

    public void Refresh(bool playAnim)
    {
        var offers = moduleMaze.GetGoodsIds();
        // Only a place that still showed goods fades; one already empty is simply redrawn.
        bool isSold = _goodsId != "" && offers?.ElementAtOrDefault(_index) is "";
        if (playAnim) Flip();
        else if (!isSold) SetData(_index, restore: true);
        else
        {
            isFading = true;
            _goodsId = "";
            AlphaControl.Get(panelGoods).FadeOut(OUT);
            AlphaControl.Get(btnBuy).FadeOut(OUT, () =>
            {
                imgFinish.SetActive(true);
                AlphaControl.Get(imgFinish).FadeIn(IN, () =>
                {
                    isFading = false;
                    // Arrays compare by reference: if another list was stored during the fade,
                    // this redraw is left out.
                    if (moduleMaze.GetGoodsIds() == offers) SetData(_index, restore: true);
                });
            });
        }
    }

    void Flip()
    {
        Tweens.Kill(Node);
        _isFlipping = true;
        Turn(1, 0, Ease.InCirc).OnComplete(() =>
        {
            // The goods change at zero width, 0.3 seconds in. Restoring here would set the scale
            // back to full and clear _isFlipping halfway through.
            SetData(_index, restore: false);
            Turn(0, 1, Ease.OutCirc).OnComplete(() => _isFlipping = false);
        });
    }

    Tween Turn(float from, float to, Ease ease) =>
        Tweens.Progress(Node, HALF_A_FLIP, share => Node.LocalScale = new(float.Lerp(from, to, share), 1, 1)).SetEase(ease);

    void _OnBuy()
    {
        // The offer may have changed since it was drawn, so the row's id must still match the one
        // at this place.
        if (_isFlipping || isFading || _tpl is not { } row || row.id != moduleMaze.GetGoodsIds()?.ElementAtOrDefault(_index)) return;
        if (Buttons < row.costNum)
            moduleView.ShowStaticTipsWithId("ui.maze.insufficient");
        else moduleMaze.BuyMazeGoods(_index, row.id).Forget();
    }
}
