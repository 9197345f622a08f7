/*
 * Show returns at once and changes nothing, whatever the type.
 */
namespace Town;

public static class GuildMineEndView { public static void Show(int type) { } }
