namespace Town.Server;

/// <summary>
/// The store outside the game, with play money. A purchase has two steps: first the purse pays, which the game hears from the store; then
/// the goods are handed out. Goods that were paid for and never fetched come by themselves; if that is no longer possible, the money does.
/// </summary>
static class StoreService
{
    /// <summary>How many seconds after a purchase, and after the player has signed in, goods come that the client hasn't fetched.</summary>
    const int PATIENCE = 20;

    [Kept("Town.Server.StoreService+Till")]
    sealed class Till
    {
        /// <summary>The balance in play money. It may be negative.</summary>
        public int cents;

        /// <summary>The purchases that are paid and not handed out yet.</summary>
        public List<Purchase> paid = [];

        /// <summary>The ids of all orders that were paid: the same order may come again.</summary>
        public HashSet<string> orders = [];
    }

    sealed class Purchase
    {
        public string goodsId = "", purchase = "";
        public int cents, time;
    }

    /// <summary>How the store behaves, as testers want it. The client reads it, too.</summary>
    [Kept("Town.Server.StoreService+Mood")]
    sealed class Mood
    {
        public string purchases = "ok", adverts = "ok";
        public bool consent;
    }

    static Account Who(GameServer server, IFormCollection form)
    {
        string ticket = form["ticket"].ToString();
        if (ticket == "" || Townspeople.IsOne(ticket)) throw new RefusedException(ErrorCodes.WRONG_TICKET);
        return server.World.Open(ticket);
    }

    static object Show(Till till) => new { err = 0, till.cents };

    [Post("/store/mood")]
    static Mood GetMood(GameServer server, IFormCollection form) => server.World.Shared.Get<Mood>();

    /// <summary>For testers: sets what becomes of purchases (ok, refused, late, never, ended) and of adverts (ok, none, unshown, late),
    /// and whether players are asked for their consent.</summary>
    [Post("/debug/store")]
    static Mood SetMood(GameServer server, IFormCollection form)
    {
        var mood = server.World.Shared.Get<Mood>();
        if (form["purchases"].ToString() is { Length: > 0 } purchases) mood.purchases = purchases;
        if (form["adverts"].ToString() is { Length: > 0 } adverts) mood.adverts = adverts;
        if (form["consent"].ToString() is { Length: > 0 } consent) mood.consent = consent == "true";
        return mood;
    }

    /// <summary>The address of a film of the game's own.</summary>
    [Post("/platform/ad.php")]
    static object FindFilm(GameServer server, IFormCollection form) =>
        new { err = 0, url = $"http://127.0.0.1:{server.HttpPort}{ContentService.Films}/lamp-oil.webp" };

    [Post("/store/purse")]
    static object GetPurse(GameServer server, IFormCollection form) => Show(Who(server, form).Get<Till>());

    /// <summary>Takes the money. The price is the one in the server's tables.</summary>
    [Post("/store/buy")]
    static object Buy(GameServer server, IFormCollection form)
    {
        var account = Who(server, form);
        string course = server.World.Shared.Get<Mood>().purchases;
        var order = form["order"].ToString();
        var till = account.Get<Till>();
        if (course == "refused") throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        if (till.orders.Contains(order)) return new { err = 0, course, till.cents };
        var product = account.Need<TplPayGoodsIdMap>(form["product"].ToString());
        string purchase = form["purchase"].ToString();
        SaleAttribute.Check(account, product.payGoodsId, purchase);
        int price = (int)MathF.Round(product.reportPrice * 100);
        if (price <= 0) throw new RefusedException(ErrorCodes.NOT_ENOUGH);
        till.cents -= price;
        if (order != "") till.orders.Add(order);
        till.paid.Add(new() { goodsId = product.payGoodsId, purchase = purchase, cents = price, time = account.Now });
        return new { err = 0, course, till.cents };
    }

    [Post("/store/deliver")]
    static object Deliver(GameServer server, IFormCollection form)
    {
        var account = Who(server, form);
        HandOut(account, static _ => true);
        return Show(account.Get<Till>());
    }

    /// <summary>Hands out goods if the game has ended between the two steps, or the store has never answered.</summary>
    [EverySecond]
    static void HandOutForgotten(Account account)
    {
        if (account.Get<Till>().paid.Count > 0 && account.Now - account.Record.lastLoginTime > PATIENCE)
            HandOut(account, purchase => account.Now - purchase.time > PATIENCE);
    }

    static void HandOut(Account account, Func<Purchase, bool> isDue)
    {
        var till = account.Get<Till>();
        foreach (var purchase in till.paid.Where(isDue).ToArray())
        {
            till.paid.Remove(purchase);
            Func<RespCommon.RewardsInfo?> hand;
            try { hand = SaleAttribute.Check(account, purchase.goodsId, purchase.purchase); }
            catch (RefusedException)
            {
                till.cents += purchase.cents; // no longer on offer, or sold out by now
                continue;
            }
            if (hand() is { } rewards)
                account.Push(new RespSyncRewardsData { logEventId = SaleAttribute.EventOf(purchase.purchase), rewards = rewards });
        }
    }

    // ---- somebody with a question

    [Post("/store/questions")]
    static object CountQuestions(GameServer server, IFormCollection form) =>
        new { err = 0, left = AdvertRequests.QuestionsLeft(Who(server, form)) };

    [Post("/store/answer")]
    static object Answer(GameServer server, IFormCollection form)
    {
        AdvertRequests.PayAnswer(Who(server, form));
        return CountQuestions(server, form);
    }
}
