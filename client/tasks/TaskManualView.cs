/*
 * Show has an empty body, so calling it changes nothing.
 */
namespace Town;

public static class TaskManualView { public static void Show(BaseGameObjectData data) { } }
