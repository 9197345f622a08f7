/*
 * ShowTaskMap has an empty body, so calling it opens nothing.
 */
namespace Town;

public static class TaskMapView { public static void ShowTaskMap(string mapId) { } }
