/*
 * Keeps the torn pictures of a player in an Album. Pieces are numbered from 1, and piece n belongs
 * at index n - 1 of process, where 0 is an empty place; fragments holds pieces found but not
 * placed. Of creates a picture on first use, Find draws a missing piece, and Put moves pieces
 * until the picture is whole and Finish pays for it.
 */
namespace Town.Server;

/// <summary>Jigsaw puzzles (torn pictures): which pieces were found, and where they lie.</summary>
public static class PictureRequests
{
    [Kept("Town.Server.PictureRequests+Album")]
    sealed class Album
    {
        public Dictionary<string, RespCommon.PictureData> pictures = [];
    }

    [Request<ReqGetPictureData>]
    static RespCommonGetList<RespCommon.PictureData> GetPictures(Account account) =>
        new() { list = [.. account.Get<Album>().pictures.Values] };

    [Request<ReqInitPicture>]
    static RespCommonUpdate<RespCommon.PictureData> Begin(Account account, string pictureId) => new() { data = Of(account, pictureId) };

    /// <summary>Returns the state of a picture. Some pieces are there from the beginning.</summary>
    static RespCommon.PictureData Of(Account account, string pictureId)
    {
        var pictures = account.Get<Album>().pictures;
        if (pictures.TryGetValue(pictureId, out var picture)) return picture;
        var row = account.Need<TplPicture>(pictureId);
        pictures[pictureId] = picture = new() { pictureId = pictureId, process = new int[row.xSize * row.ySize], fragments = [] };
        // The starting pieces are drawn at random too and land in fragments, not on the board.
        for (int i = 0; i < row.defaultFragmentNum; i++) Find(account, picture);
        return picture;
    }

    /// <summary>
    /// Draws from the numbers found neither on the board nor in fragments, so no piece comes twice.
    /// Once all are found it does nothing.
    /// </summary>
    static void Find(Account account, RespCommon.PictureData picture)
    {
        int[] missing = [.. Enumerable.Range(1, picture.process.Length).Except(picture.process).Except(picture.fragments)];
        if (missing.Length > 0) picture.fragments = [.. picture.fragments, missing[account.World.Dice().Next(missing.Length)]];
    }

    /// <summary>Gives the player more pieces of a picture.</summary>
    public static bool GivePieces(Account account, string pictureId, int count)
    {
        var picture = Of(account, pictureId);
        for (int i = 0; i < count; i++) Find(account, picture);
        account.Push(picture);
        return true;
    }

    [Request<ReqPutFragmentIn>]
    static RespPutFragmentIn Put(Account account, string pictureId, int fragmentIndex, int index)
    {
        if (!account.Get<Album>().pictures.TryGetValue(pictureId, out var picture) || index < 0 || index >= picture.process.Length)
            throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // Works on a copy, so a refusal below leaves the stored board as it was.
        int[] placed = [.. picture.process];
        int from = Array.IndexOf(placed, fragmentIndex), before = placed[index];
        // A piece may come from fragments or from another place on the board. Pieces in their
        // right place are fixed: they can be neither moved nor covered.
        bool isFound = from >= 0 || picture.fragments.Contains(fragmentIndex), isRight = from >= 0 && from == fragmentIndex - 1,
            isFilled = before == index + 1; // with the right piece
        if (fragmentIndex < 1 || !isFound || isRight || isFilled || from == index) throw new RefusedException(ErrorCodes.IMPOSSIBLE);
        // A piece from the board swaps places with whatever lay at the target, even an empty 0. A
        // piece from fragments sends the displaced one back there: with 3 at index 1, putting 2
        // there leaves 2 on the board and 3 in fragments.
        if (from >= 0) placed[from] = before;
        else
        {
            var rest = picture.fragments.Where(piece => piece != fragmentIndex);
            picture.fragments = [.. before > 0 ? rest.Append(before) : rest];
        }
        placed[index] = fragmentIndex;
        picture.process = placed;
        var reply = new RespPutFragmentIn { process = placed, fragments = picture.fragments };
        // This can succeed only once per picture, because a whole board refuses further moves.
        if (placed.Index().All(static place => place.Item == place.Index + 1)) reply.dropItems = Finish(account, picture);
        return reply;
    }

    static RespCommon.DropInfo[] Finish(Account account, RespCommon.PictureData picture)
    {
        var row = account.Need<TplPicture>(picture.pictureId);
        picture.status = RespCommon.PictureData.WHOLE;
        account.Give(row.itemId, 1, Causes.Picture);
        var town = PlayerMap.Home(account);
        // The array is a snapshot, as stands are changed inside the loop.
        foreach (var stand in town.BuildingsOf(QMConfig.LOGIC_TYPE_PICTURE).ToArray())
        {
            string[] all = account.Need<TplMapBuildingParam>(stand.resourceId).pictures;
            // status counts from 1, so status 2 shows all[1]. Only stands that show this picture
            // move on; after the last one status becomes 0, which is skipped here.
            if (stand.status < 1 || all.ElementAtOrDefault(stand.status - 1) != picture.pictureId) continue;
            stand.status = stand.status < all.Length ? stand.status + 1 : 0;
            town.Change(stand);
        }
        return row.endPara1 == "" ? [] : [.. account.Drop(row.endPara1, Causes.Picture)];
    }

    /// <summary>All pieces are found, but not put in their places yet.</summary>
    [Prepared("gallery"), Prepared("photo")]
    static void WithPhotograph(Account account)
    {
        account.GrowTo(10);
        PlayerMap.Home(account).LiftFog();
        GivePieces(account, "4600", 9);
    }
}
