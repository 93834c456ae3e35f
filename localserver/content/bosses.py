"""The faction's bosses get stronger: from the row of each at its first level to those of all ten."""

LEVELS = 10
MORE_HEALTH = 0.35  # from level to level, of that at the first one
ATTRIBUTES = {4: "_Dusty", 8: "_Wide"}  # beside those of the first level


def at_level(boss, level):
    name = boss["ID"].removeprefix("Boss_")
    attributes = boss["A8"] + [name + kind for begin, kind in ATTRIBUTES.items() if level >= begin]
    # What a victory brings once, by the style of the superstar who has won it.
    rewards = [f"SoftCurrency:{500 * level}", f"HardCurrency:{2 * level}", f"HealthPack:{1 + level // 4}", f"GachaToken:{1 + level // 5}"]
    return boss | {"ID": boss["ID"] + (f"_{level}" if level > 1 else ""), "A1": level, "A8": attributes, "A9": rewards,
                   "A2": int(boss["A2"] * (1 + MORE_HEALTH * (level - 1)))}


def add_levels(tables):
    """An event has one boss, and all its levels. Without a word it is the first one of the table."""
    first = tables["Boss"]
    tables["Boss"] = [at_level(boss, level) for boss in first for level in range(1, LEVELS + 1)]
    for event in tables["BossEvents"]:
        boss = next(boss for boss in first if boss["ID"] == event.get("Boss", first[0]["ID"]))
        event["Bosses"] = [at_level(boss, level)["ID"] for level in range(1, LEVELS + 1)]
