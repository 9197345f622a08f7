using Town.Server;

namespace Town.Tests;

/// <summary>Base of tests that begin in the garden of an account with one of everything.</summary>
public abstract class GardenTest : GameTest
{
    protected const int MAP = 9, BED = 2420001;

    protected GardenTest() : base(sampleWorld: true)
    {
        Start();
        Until(static () => GUIManager.Instance.IsInit);
        Enter("garden");
        LoadMap(MAP);
        GUIManager.Instance.ShowMainMenu();
        Opened<GardenMenuView>();
        Until(static () =>
        {
            GUIManager.Instance.HideLayouts([LayoutType.GardenMenuView, LayoutType.GardenLevelUpView]); // the gifts of the day come first
            return Window<GardenLevelUpView>() is { isShow: true };
        }, 10);
        GUIManager.Instance.HideLayouts([LayoutType.GardenMenuView]);
        Step(60);
    }

    /// <summary>The garden as the server has it.</summary>
    protected Garden Truth => Town.Server.Garden.Of(Account);

    /// <summary>The finished beds, in the order of their numbers.</summary>
    protected static BuildPlantCultivationGameObject[] Beds =>
        [.. MapManager.Instance.FindCultivationData().Where(static bed => bed.m_data.IsFinished).OrderBy(static bed => bed.GetID())];

    protected static BuildPlantCultivationGameObject Bed(Func<BuildPlantCultivationGameObject, bool> which) =>
        Array.Find(Beds, bed => which(bed)) ?? throw new InvalidOperationException("no bed is like that");
}
