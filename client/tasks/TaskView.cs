namespace Town;

public static class TaskView { public static void Show(string taskId, string mapId) { } }
