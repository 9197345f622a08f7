/*
 * Names the languages a player can have, with none as the zero value.
 */
namespace Town;

public enum LanguageEnum { none, en, de, es, fr, ja, it, ko, pt, ru, zh, zh_TW }
