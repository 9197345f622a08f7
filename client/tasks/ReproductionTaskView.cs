namespace Town;

public static class ReproductionTaskView { public static void Show(string mapId) { } }
