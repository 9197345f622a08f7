namespace Town;

// Single things on their way to the main menu: a harvested crop, a packed building, a reward from a window.
public partial class UIItemAnimationManager
{
    /// <summary>Lets a thing rise from its place and fly to the bag, the storage or the shop.</summary>
    /// <param name="from">The start, local to the root of all windows.</param>
    /// <param name="callback">Called as soon as it flies.</param>
    public void PlayClaimItemAnim(BagItemData item_data, Vector3 from, Action? callback = null)
    {
        if (item_data.Id != Settings.OrderShipGift.ToInt() && MayClaim) Claim(item_data, from, callback).Forget();
    }

    static async Task Claim(BagItemData item_data, Vector3 from, Action? callback)
    {
        if (await ComingMenu() is not { } menu) return;
        int kind = item_data.type switch
        {
            0 => QMConfig.MAPITEM_TYPE_ITEM,
            1 => QMConfig.MAPITEM_TYPE_BUILD,
            2 => QMConfig.MAPITEM_TYPE_SEED,
            _ => QMConfig.MAPITEM_TYPE_PLANT
        };
        if (FindTarget(menu, kind, item_data.Id, Windows.UI2WorldPosition(from)) is not var (target, to)) return;
        Spawn(claim_item_ani_name, Windows.ugui_cache_root, piece =>
        {
            piece.LocalPosition = from;
            var flight = Tweens.Sequence(piece);
            flight.Insert(0.1f, piece.LocalMoveY(from.Y + 100, 0.4f).SetEase(Ease.InQuad));
            flight.Insert(0.1f, piece.Scale(1.5f, 0.4f).SetEase(Ease.Linear));
            flight.Insert(0.7f, piece.LocalMoveX(to.X, 0.7f).SetEase(Ease.InQuad));
            flight.Insert(0.7f, piece.LocalMoveY(to.Y, 0.7f).SetEase(Ease.InQuad));
            if (IconOf(piece) is { } icon)
            {
                icon.SetTexture(item_data.icon);
                flight.Insert(0.7f, icon.Fade(0, 0.7f).SetEase(Ease.InExpo));
            }
            flight.OnComplete(() =>
            {
                Return(claim_item_ani_name, piece);
                Throb(target, 0.1f, anew: true);
                PlayLanding(isGold: false);
                if (item_data.IsAddPower) CsNetworkHandler.CheckEnengyChange(false);
            });
            callback?.Invoke();
        });
    }

    /// <summary>Lets a reward fly from a cell of a window to its counter.</summary>
    /// <param name="from">The node that it covers when it starts.</param>
    /// <param name="callback">Called as soon as it flies.</param>
    public void PlayAnyItemFlyToAnim(RewardItemData item_data, Node from, bool showNum = true, Action? callback = null)
    {
        if (item_data.rewardId == Settings.OrderShipGift || !MayClaim || Menu is not { } menu) return;
        var target = ButtonOf(menu, CounterOf(item_data.rewardType, item_data.rewardId));
        Spawn(top_claim_item_ani_name, Windows.ugui_cache_root, piece =>
        {
            if (!from.Exists())
            {
                Return(top_claim_item_ani_name, piece);
                return;
            }
            piece.Position = from.Position;
            piece.Get<Canvas>()?.Order = DrawingOrder.FLIGHTS;
            if (IconOf(piece) is { } icon)
            {
                icon.Node.Rect.Size = from.Rect.Size;
                icon.SetTexture(item_data.icon);
            }
            if (piece.GetBelow<Text>(inactiveToo: true) is { } number)
            {
                number.Node.SetActive(showNum);
                number.Value = $"+{item_data.rewardCount}";
            }
            var flight = Tweens.Sequence(piece);
            flight.Insert(0.1f, piece.Scale(1.5f, 0.4f).SetEase(Ease.Linear));
            flight.Insert(0.2f, piece.Move(target.Position, 0.6f).SetEase(Ease.InQuad));
            flight.OnComplete(() =>
            {
                Return(top_claim_item_ani_name, piece);
                Throb(target, 0.1f, anew: true);
                PlayLanding(item_data.rewardId == QMConfig.PRICE_TYPE_MONEY);
                if (item_data.rewardId == QMConfig.PRICE_TYPE_STAMINA) CsNetworkHandler.CheckEnengyChange(false);
                if (item_data.rewardId == QMConfig.PRICE_TYPE_MONEY) EventManager.Instance.PostEvent(EventConfig.PLAYER_MONEY_CHANGE);
            });
            callback?.Invoke();
        });
    }

    /// <summary>Lets rewards fly out of a window one after the other.</summary>
    /// <param name="from">The start, in the world of the windows.</param>
    public void PlayRewardItemAnim(List<Player.StructIDNum> rewards, Vector3 from, Action? callback = null,
        int type = QMConfig.MAPITEM_TYPE_ITEM)
    {
        Action? end = callback is null ? null : () =>
        {
            CsNetworkHandler.CheckEnengyChange(false);
            callback();
        };
        OneByOne(rewards.Count, end, (menu, i) =>
        {
            if (FindTarget(menu, type, rewards[i].ItemId, Windows.UIWorldPos2MapWorldPos(from)) is not var (target, _)) return null;
            return () => Spawn(reward_item_ani_name, Front, piece =>
            {
                IconOf(piece)?.SetTexture(new BagItemData(rewards[i].ItemId).icon);
                Write(piece, $"x{rewards[i].ItemNum}");
                piece.Position = from + new Vector3(Luck.Dice().NextSingle() - 0.5f, Luck.Dice().NextSingle() - 0.5f, 0);
                piece.Move(target.Exists() ? target.Position : from, 1).SetEase(Ease.InSine).OnComplete(() =>
                {
                    Return(reward_item_ani_name, piece);
                    PlayLanding(type == QMConfig.MAPITEM_TYPE_ITEM && IsGold(rewards[i].ItemId));
                });
            });
        });
    }

    /// <summary>Whether things may fly to the menu: not while a town is loading, nor in somebody else's.</summary>
    static bool MayClaim =>
        moduleView.GetLayout(LayoutType.SwitchSceneView) is null && moduleView.GetLayout(LayoutType.ReconnectView) is null
        && !moduleOtherUser.Viewing;
}
