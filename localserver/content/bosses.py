"""The faction's bosses get stronger: from the row of each at its first level to those of all ten."""

LEVELS = 10
MORE_HEALTH, MORE_DAMAGE = 1.33, 1.4  # times as much as one level below: the first is for beginners, the last for whoever owns the best
ATTRIBUTES = {4: "_Dusty", 8: "_Wide"}  # beside those of the first level
GROWING = {"DealDamage": (MORE_DAMAGE, "A3", "A4"), "DealDamageBasedOnTurns": (MORE_DAMAGE, "A3", "A4"),
           "DealDamageBasedOnGems": (MORE_DAMAGE, "A3", "A4"), "DealDamageBasedOnMP": (MORE_DAMAGE, "A3", "A4"),
           "HealSelf": (MORE_HEALTH, "A3"), "Shield": (MORE_HEALTH, "B3"), "DamageLimiter": (MORE_HEALTH, "B3")}


def at_level(boss, level):
    name = boss["ID"].removeprefix("Boss_")
    attributes = boss["A8"] + [name + kind for begin, kind in ATTRIBUTES.items() if level >= begin]
    # What a victory brings once, by the style of the superstar who has won it.
    rewards = [f"SoftCurrency:{500 * level}", f"HardCurrency:{2 * level}", f"HealthPack:{1 + level // 4}", f"GachaToken:{1 + level // 5}"]
    return boss | {"ID": of_level(boss["ID"], level), "A1": level, "A8": attributes, "A9": rewards, "A2": grown(boss["A2"], MORE_HEALTH, level)}


def of_level(ident, level):
    return f"{ident}_{level}" if level > 1 else ident


def grown(value, more, level):
    """With two digits that say something, as in 230 or 41,000."""
    number = value * more ** (level - 1)
    return value if level == 1 else int(float(f"{number:.1e}"))


def add_moves(tables, boss):
    """What hurts or heals has rows of its own for each level, so that texts and battles name the same numbers."""
    moves, scripts = ({row["ID"]: row for row in tables[table]} for table in ("BossAbility", "BossAbilityTriggerScript"))
    level = boss["A1"]
    for place, ident in enumerate(boss["A3"]):
        script = scripts[moves[ident]["C0"]]
        is_broken_by_gems = script["A0"] == "Shield" and "B4" in script
        if level == 1 or script["A0"] not in GROWING or is_broken_by_gems:
            continue
        own = of_level(ident, level)
        if own not in moves:
            tables["BossAbility"].append(moves[ident] | {"ID": own, "C0": own})
            more, *columns = GROWING[script["A0"]]
            numbers = {column: grown(script[column], more, level) for column in columns if column in script}
            tables["BossAbilityTriggerScript"].append(script | {"ID": own} | numbers)
        boss["A3"] = boss["A3"][:place] + [own] + boss["A3"][place + 1:]


def add_levels(tables):
    """An event has one boss, and all its levels. Without a word it is the first one of the table."""
    first = tables["Boss"]
    tables["Boss"] = [at_level(boss, level) for boss in first for level in range(1, LEVELS + 1)]
    for boss in tables["Boss"]:
        add_moves(tables, boss)
    for event in tables["BossEvents"]:
        boss = next(boss for boss in first if boss["ID"] == event.get("Boss", first[0]["ID"]))
        event["Bosses"] = [of_level(boss["ID"], level) for level in range(1, LEVELS + 1)]
