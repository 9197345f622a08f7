namespace Town;

/// <summary>An entry of the diary, or the sign that it is still to be found.</summary>
public abstract class DiaryItem : Component
{
    public Node DisplayPart, LockPart;

    /// <summary>The sign that it is unread.</summary>
    protected abstract Node News { get; }

    /// <param name="row">Null if this place of the book is empty.</param>
    public void ShowData(TplDiary? row, bool unlock, bool isNew)
    {
        Node.SetActive(row is not null);
        if (row is null) return;
        DisplayPart.SetActive(unlock);
        LockPart.SetActive(!unlock);
        News.SetActive(unlock && isNew);
        if (unlock) Fill(row);
        else FillLocked(row);
    }

    /// <summary>Whether its picture is still being packed.</summary>
    public static bool IsLate(TplDiary row) => row.image is [var bundle, ..] && MissingBundles.IsLate(bundle);

    protected abstract void Fill(TplDiary row);

    protected virtual void FillLocked(TplDiary row) { }
}

/// <summary>Somebody's photograph, or a silhouette if the player hasn't met them.</summary>
public sealed class DiaryCharacterBaseInfoItem : DiaryItem
{
    public Node NewTipsObj;
    public Picture DisplayImage, LockImage;
    public Text NameText;

    /// <summary>How good a friend they are.</summary>
    public FavorabilityTipsItem favoTipsItem;

    protected override Node News => NewTipsObj;

    protected override void Fill(TplDiary row)
    {
        NameText.Value = UtilsFunc.I18n(row.desc);
        Show(DisplayImage, row);
        favoTipsItem.SetData(row.npcId);
    }

    protected override void FillLocked(TplDiary row) => Show(LockImage, row);

    static void Show(Picture image, TplDiary row)
    {
        image.Enabled = false; // the previous face must not stay
        image.SetTexture(row.image, () => image.Enabled = true);
    }
}

/// <summary>A note about somebody.</summary>
public sealed class DiaryCharacterStoryItem : DiaryItem
{
    public Node NewTips;
    public Text DescText;

    protected override Node News => NewTips;

    protected override void Fill(TplDiary row) => DescText.Value = UtilsFunc.I18n(row.desc);
}
