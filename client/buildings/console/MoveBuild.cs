using System.Collections;

namespace Town;

/// <summary>The bar that fills before an object can be moved.</summary>
public sealed class MoveBuild : Component
{
    const int STEPS = 10;

    public Image img_ani;

    public void SetProgressBar() => StartRoutine(Fill());

    IEnumerator Fill()
    {
        for (int i = 1; i <= STEPS; i++)
        {
            img_ani.FillAmount = i / (float)STEPS;
            yield return null;
        }
    }
}
