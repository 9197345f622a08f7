namespace Town.Server;

/// <summary>Everything that is being made for a player: in workshops, on fields, by animals and hives.
/// Features begin it through this class, which saves it and tells the client.</summary>
public static class Products
{
    /// <summary>A product as the client knows it, but with the plain ids of building and part:
    /// the client's own record joins them as soon as it is read.</summary>
    public sealed class Product
    {
        public string gId = "", mapId = "", itemId = "", partitionId = "", resourceId = "";
        public int resourceType, status, endTime, productCount, storageNum;
    }

    [Kept("Town.Server.Products+Making")]
    sealed class Making
    {
        public int lastId;
        public Dictionary<string, Product> products = [];
    }

    extension(Account account)
    {
        /// <summary>All products, or those of one map or building, in the order in which they were begun. To change one, change it and call
        /// <c>TellProducts</c>.</summary>
        public IEnumerable<Product> ProductsOf(string mapId = "", string itemId = "") =>
            account.Get<Making>().products.Values
                .Where(product => (mapId == "" || product.mapId == mapId) && (itemId == "" || product.itemId == itemId));

        public Product? FindProduct(string gId) => account.Get<Making>().products.GetValueOrDefault(gId);

        /// <summary>Lets a building begin to make something.</summary>
        public Product Produce(string mapId, string itemId, string resourceId, int resourceType, int seconds, string partitionId = "")
        {
            var product = account.Expect(mapId, itemId, resourceId, resourceType, partitionId);
            product.status = QMConfig.PRODUCT_STATUS_WORK;
            product.endTime = account.Now + seconds;
            account.TellProducts(product);
            return product;
        }

        /// <summary>Adds a product that a building can make, but hasn't begun. The client isn't told yet.</summary>
        public Product Expect(string mapId, string itemId, string resourceId, int resourceType, string partitionId = "")
        {
            var making = account.Get<Making>();
            string gId = $"{++making.lastId}";
            return making.products[gId] = new()
            {
                gId = gId, mapId = mapId, itemId = itemId, partitionId = partitionId, resourceId = resourceId, resourceType = resourceType,
                status = QMConfig.PRODUCT_STATUS_IDLE
            };
        }

        /// <summary>Removes a product that was collected or given up.</summary>
        public void EndProduct(string gId)
        {
            if (account.Get<Making>().products.Remove(gId)) account.Push(new RespProductUpdate { change = [], remove = [gId] });
        }

        /// <summary>Empties a building that is about to leave the map. Refuses while somebody works in it, or something grows there;
        /// animals and hives give up what they had begun, and hand over what they have made.</summary>
        public void ClearOut(string mapId, string itemId, TplMapBuilding row)
        {
            Product[] left = [.. account.ProductsOf(mapId, itemId)];
            if (left.Length > 0 && row.logic is (QMConfig.LOGIC_TYPE_COMPOSE or QMConfig.LOGIC_TYPE_COMPOSESINGLE or QMConfig.LOGIC_TYPE_FIELD))
                throw new RefusedException(ErrorCodes.TOO_EARLY);
            foreach (var product in left)
            {
                int pieces = AnimalRequests.PiecesIn(account, row, product);
                account.EndProduct(product.gId);
                account.Give(product.resourceId, pieces, Causes.GetStorage);
                account.Did(Deeds.Pick, mapId, product.resourceId, pieces);
            }
        }

        /// <summary>Tells the client of products that have changed.</summary>
        public void TellProducts(params Product[] products) =>
            account.Push(new RespProductUpdate { change = [.. products.Select(AsInfo)] });
    }

    [Request<ReqGetProductList>]
    static RespGetProductList GetProductList(Account account)
    {
        Barnyard.Settle(account, account.Now); // animals have gone on working
        return new() { list = [.. account.ProductsOf().Select(AsInfo)] };
    }

    /// <summary>Visitors see what grows, and which chimneys smoke.</summary>
    [Visited]
    static void Show(Account host, RespEnterMap town)
    {
        town.productList = [.. host.ProductsOf().Select(AsInfo)];
        town.workingBuildingList =
            [.. host.ProductsOf().Where(product => product.endTime > host.Now).Select(static product => product.itemId).Distinct()];
    }

    static RespCommon.ProductInfo AsInfo(Product product) => new()
    {
        gId = product.gId, mapId = product.mapId, itemId = product.itemId, partitionId = product.partitionId,
        resourceId = product.resourceId, resourceType = product.resourceType, status = product.status, endTime = product.endTime,
        productCount = product.productCount, storageNum = product.storageNum
    };
}
