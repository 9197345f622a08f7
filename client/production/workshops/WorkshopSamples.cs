/*
 * Feeds the workshop windows with objects found on the map or data made up on the spot, so no real
 * production is needed.
 */
namespace Town;

/// <summary>Opens the windows of workshops, whatever the player has built.</summary>
static class WorkshopSamples
{
    const int BAKERY = 2030003, JAM_POT = 2030009, CLOUD_BED = 2452001;

    /// <summary>
    /// Throws when no object of this kind is in the dictionary.
    /// </summary>
    static BaseGameObjectData Find(int kind) => MapManager.Instance.GetGameObjectDict().Values.First(data => data.resource_id == kind);

    [Sample("workshop")]
    static void ShowBakery() => ItemComposeView.Show(Find(BAKERY));

    [Sample("jam-pot")]
    static void ShowJamPot()
    {
        var pot = new BaseGameObjectData();
        pot.UpdateDataFromOtherObjectData(Find(BAKERY));
        // Set after the copy, so that the bakery's kind can't replace it.
        pot.resource_id = JAM_POT;
        ItemComposeSingleView.Show(pot);
    }

    [Sample("clouds")]
    static void ShowClouds() => ResearchView.Show(CLOUD_BED);

    [Sample("cloud-asleep")]
    static void ShowSleepingCloud()
    {
        var bed = Find(CLOUD_BED);
        MapCameraController.instance.MoveToTarget(bed, ZoomType.Stay);
        // Made up here, with 19 minutes and 42 seconds left to run.
        var research = new Player.GraduateInfo { ResourceId = 35202, EndTime = Now + 1182, LeftCost = 8 };
        ResearchInfoView.Show(research, (BuildResearchGameObject)bed.mBaseGameObject!);
    }
}
