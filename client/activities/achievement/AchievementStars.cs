namespace Town;

/// <summary>The stars of an achievement, one for each stage.</summary>
static class AchievementStars
{
    /// <param name="stages">How many stages there are. A single one has no star.</param>
    public static void ShowStars(this Node[] stars, int stages, int lit)
    {
        for (int i = 0; i < stars.Length; i++)
        {
            stars[i].SetActive(stages > 1 && i < stages);
            stars[i].Find("lit")?.SetActive(i < lit);
        }
    }
}
