namespace Town;

/// <summary>What the crates of the merchant ship and of the freighters have in common:
/// how goods drop into them, and the face of a friend who has helped.</summary>
static class Crates
{
    /// <summary>Shows in the bubble over a ship what it is for: at home to thank a helper, in other towns to help.</summary>
    public static void ShowReason(Node? bubble)
    {
        foreach (var part in bubble?.All<Image>(inactiveToo: true) ?? [])
            if (part.Node.Name is "letter" or "call") part.Node.SetActive((part.Node.Name == "call") == moduleOtherUser.Viewing);
    }

    public const int DROPS = 500; // milliseconds

    /// <param name="high">The height from which they fall. Like that at which they rest, it counts from the middle of their place.</param>
    public static void DropIn(Picture goods, float high, float rest)
    {
        Tweens.Kill(goods);
        Tweens.Kill(goods.Node);
        goods.Color = Color.White with { A = 0 };
        goods.Node.LocalScale = default;
        goods.Node.LocalPosition = goods.Node.LocalPosition with { Y = high };
        goods.Fade(1, DROPS / 1000f);
        goods.Node.Scale(1, DROPS / 1000f);
        goods.Node.LocalMoveY(rest, DROPS / 1000f);
    }

    /// <param name="help">Null if nobody has helped.</param>
    /// <param name="face">Pulses until the helper has been thanked.</param>
    public static void ShowHelper(RespCommon.OrderShipExtend? help, Node face, Picture icon, Node letter, Node thanks, bool isThanked)
    {
        Tweens.Kill(face);
        face.LocalScale = Vector3.One;
        face.SetActive(help is not null);
        letter.SetActive(help is not null && !isThanked);
        thanks.SetActive(help is not null && isThanked);
        if (help is null) return;
        string? name = help.accountId == QMConfig.ACCOUNT_NPC ? moduleOtherUser.GetNPCIcon() : help.icon;
        if (name is not null) icon.SetFace(name);
        if (!isThanked && !moduleOtherUser.Viewing) face.Scale(1.12f, 0.6f).SetEase(Ease.InOutSine).SetLoops(-1, LoopKind.BackAndForth);
    }
}
