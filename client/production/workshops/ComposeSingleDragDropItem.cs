/*
 * Drops a single good into a small workshop, with a way out when the player has too few. Throw
 * begins at once if nothing hinders it, offers to buy the rest if that is the only hindrance, and
 * otherwise tells the reason. A purchase leads back to Compose, so both ways start the work alike.
 */
namespace Town;

/// <summary>The only good that a recipe of a small workshop takes.</summary>
public sealed class ComposeSingleDragDropItem : IngredientDragItem
{
    ItemComposeSingleView? ParentLayout => field ??= Node.GetAbove<ItemComposeSingleView>();

    protected override IEnumerable<IngredientDragItem> Stack => [this];

    protected override void Throw(BaseGameObjectData building, Vector3 from)
    {
        var hindrance = WorkshopRules.WhyNot(building, composeTargetID, building.queue_num);
        // The offer needs every missing good to be a buyable item; a single one that isn't leads
        // to the plain message instead.
        if (hindrance is null) Compose(building, from);
        else if (hindrance.Key == Hindrance.LACKS_GOODS && moduleTpl.GetComposeTplByOutput(composeTargetID) is { } recipe
            && WorkshopRules.Missing(recipe)
                .All(static good => good.Type == QMConfig.MAPITEM_TYPE_ITEM && moduleItem.CheckBuyGoods(good.Id)))
        {
            OfferRest(building, recipe, from);
            SoundManager.Instance.PlayEffect("cant_use");
        }
        else hindrance.Tell();
    }

    void Compose(BaseGameObjectData building, Vector3 from) => Begin(building, ParentLayout!.surface, from, countedKind: 0);

    /// <summary>Offers what is missing for gems. The work then begins by itself.</summary>
    void OfferRest(BaseGameObjectData building, TplCompose recipe, Vector3 from)
    {
        int queued = ComposeDataManager.Instance.GetComposeListByBuilding(building.id).Count;
        var needed = WorkshopRules.Missing(recipe)
            .Select(static good => new Player.StructIDNum { ItemId = good.Id.ToInt(), ItemNum = good.Needed });
        BuyOrderItemView.Show([.. needed], () => BuyAndCompose().Forget(), "ui.buymissing.title", "ui.buymissing.title");

        async Task BuyAndCompose()
        {
            Log.Info("try to buy missing items\n");
            // Counted anew, because the stock may have changed while the offer was open.
            var missing = WorkshopRules.Missing(recipe).ToArray();
            // The wait may outlast the window, and Compose needs its surface, so nothing begins
            // once this item is gone.
            if (!await moduleItem.BuyMissing([.. missing.Select(static good => good.Id.ToInt())],
                        [.. missing.Select(static good => good.Missing)])
                    || !this.Exists())
                return;
            if (queued < building.queue_num) Compose(building, from);
            else moduleView.ShowStaticTipsWithId("item.composite.no.space", "compose_no_queue");
        }
    }
}
