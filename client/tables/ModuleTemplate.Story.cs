/*
 * Gives the rows for characters, stories, diaries, pictures and memoirs, whole tables as sorted
 * arrays and single rows by key, with null for an unknown key.
 */
namespace Town;

public partial class ModuleTemplate
{
    public TplNPC[] npcs => Sorted<TplNPC>();
    public TplStory[] stories => Sorted<TplStory>();
    public TplDiary[] diaries => Sorted<TplDiary>();
    public TplFavorabilityLevel[] favorabilityLevels => Sorted<TplFavorabilityLevel>();

    public TplStory? GetStoryTpl(object? key) => Row<TplStory>(key);
    public TplStoryReview? GetStoryReviewTpl(object? key) => Row<TplStoryReview>(key);
    public TplDiary? GetDiaryTpl(object? key) => Row<TplDiary>(key);
    public TplNPC? GetNPCTpl(object? key) => Row<TplNPC>(key);
    public TplNPCTask? GetNPCTaskTpl(object? key) => Row<TplNPCTask>(key);
    public TplNPCRole? GetNPCRoleTpl(object? key) => Row<TplNPCRole>(key);
    public TplPicture? GetPictureTpl(object? key) => Row<TplPicture>(key);
    public TplMemoirContent? GetMemoirContentTpl(object? key) => Row<TplMemoirContent>(key);

    /// <summary>
    /// Takes the library's id, not that of a memoir, and gives its memoirs in the order that Group
    /// keeps, as no sort key is passed.
    /// </summary>
    public TplMemoir[]? GetMemoirTplsByLibId(string libId) => Group<TplMemoir>(static row => row.libId)[libId];
}
