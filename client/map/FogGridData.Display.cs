#pragma warning disable CS0169, CS0414 // until the last topic of this class is written
namespace Town;

// How one block of fog looks: its clouds, and the objects beneath.
public partial class FogGridData
{
    int fog_type, sorting_order;
    string res_name = "", res_name_8 = "";

    public int GetFogType() => fog_type;

    public void Init() { }

    public void Clear() { }

    public void SetSortingOrder(int order) => sorting_order = order;

    public void UpdateData(int type, bool needFadeItem) => fog_type = type;
}
