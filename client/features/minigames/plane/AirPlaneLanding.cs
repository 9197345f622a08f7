namespace Town;

/// <summary>The result of a flight, beside the best one before it. It stays until it is closed or the next plane is pulled back.</summary>
public sealed class AirPlaneLanding : Component
{
    public Text txtWay, txtStars, txtBestWay, txtBestStars;

    /// <summary>The marks of a new record.</summary>
    public Node newWay, newStars;
    public Node btnAgain;

    protected override void OnCreated() => btnAgain.OnTap(() => Node.SetActive(false));

    /// <param name="best">The best results before this flight.</param>
    public void Show((int Way, int Stars) flown, (int Way, int Stars) best)
    {
        Fill(txtWay, txtBestWay, newWay, flown.Way, best.Way);
        Fill(txtStars, txtBestStars, newStars, flown.Stars, best.Stars);
        Node.SetActive(true);
        Node.Grow();
    }

    static void Fill(Text now, Text before, Node record, int value, int best)
    {
        (now.Value, before.Value) = (UtilsFunc.Number(value), UtilsFunc.I18n("ui.plane.best", UtilsFunc.Number(best)));
        before.Node.SetActive(best > 0);
        record.SetActive(value > best);
    }
}
