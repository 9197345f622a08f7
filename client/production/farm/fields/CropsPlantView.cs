/*
 * Fills a row of slots with the seeds for one field; the field must be set first, as Show does,
 * because SetCropsData does nothing without it.
 */
namespace Town;

/// <summary>Seeds to drag over fields: all that the player knows, and the next one behind a lock.</summary>
public sealed class CropsPlantView : FieldToolView
{
    public CropsPlantDragDropItem[] crops_item;

    public static void Show(BuildGameObject field) => Open<CropsPlantView>(view =>
    {
        if (!field.Exists()) return;
        view.OnShow(field);
        view.SetCropsData(field.GetOutPutID());
    });

    public void OnShow(BuildGameObject field) => SetField(field);

    public override void OnHide()
    {
        base.OnHide();
        GUIManager.Instance.HideLayout(LayoutType.CropsTipsInfoView);
    }

    public void SetCropsData(int[] ids)
    {
        if (PlayerDataManager.Instance.Player is not { } player || current_build_obj is null) return;
        bool isLocked = false;
        for (int i = 0; i < crops_item.Length; i++)
        {
            // The first locked seed still gets its slot, then isLocked empties the rest: at level
            // 5, unlock levels 1, 4, 7 and 9 give two open seeds, a locked one and a hidden slot.
            // An open seed listed behind a locked one would not show either.
            var row = i < ids.Length && !isLocked ? ItemConfig.GetRow(ids[i]) : null;
            crops_item[i].Home.SetActive(row is not null);
            if (row is null) continue;
            crops_item[i].Node.Name = $"item{i + 1}"; // stories point at the first
            crops_item[i].Init(row, isLocked = player.Level < row.unlock, current_build_obj);
        }
    }
}
