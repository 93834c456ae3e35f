"""Superstars, moves and campaign: from the readable lists to the rows that the game's tables hold.

Many tables name their columns by letter and number ("A7"). The class that reads a table in the game says what each one means.
"""

CLASSES = {"Black": "Striker", "Red": "Powerhouse", "Blue": "Acrobat", "Green": "Technician", "Yellow": "Showboat", "Purple": "Trickster"}
COLORS = list(CLASSES)
SCALES = {"Small": 0.92, "Medium": 1.0, "Large": 1.1}
TIERS = ["Bronze", "Silver", "Gold"]
STARS = 6
# A superstar's way up: each star in bronze, silver and gold.
LADDER = [(stars, tier) for stars in range(1, STARS + 1) for tier in TIERS]
ERAS = ["Era_Attic", "Era_Neon", "Era_Tomorrow"]

# What a move does, in the words of its routine; <val1> grows with its level.
ROUTINES = {
    "ModifyRandomGems": ["Deals <damage> damage and turns <val1> random gems into <TriggerMinVal2> gems.",
                         "Richtet <damage> Schaden an und macht <val1> zufällige Steine zu Steinen der Art <TriggerMinVal2>."],
    "ChooseGemsAndModify": ["Deals <damage> damage. Choose <val1> gems: they become <TriggerMinVal2> gems.",
                            "Richtet <damage> Schaden an. Wähle <val1> Steine: sie werden zu Steinen der Art <TriggerMinVal2>."],
    "SwapRandomGemsByColor": ["Deals <damage> damage and turns <val1> <TriggerMinVal2> gems into <TriggerMaxVal2> ones.",
                              "Richtet <damage> Schaden an und färbt <val1> Steine der Farbe <TriggerMinVal2> um in <TriggerMaxVal2>."],
    "DestroyNumColorGems": ["Deals <damage> damage and destroys <val1> <TriggerMinVal2> gems.",
                            "Richtet <damage> Schaden an und zerstört <val1> Steine der Farbe <TriggerMinVal2>."],
    "DestroyRandomGems": ["Deals <damage> damage and destroys <val1> random gems.",
                          "Richtet <damage> Schaden an und zerstört <val1> zufällige Steine."],
    "GenericSubmission": ["Deals <damage> damage and holds the opponent for <val1> turns.",
                          "Richtet <damage> Schaden an und hält den Gegner <val1> Runden lang fest."],
    "Finisher": ["Deals <damage> damage and goes straight for the pin.",
                 "Richtet <damage> Schaden an und geht direkt zum Pin über."],
}


def compact(name):
    """The name as part of an id: "Granny O'Doom" is "GrannyODoom"."""
    return "".join(part[0].upper() + part[1:] for part in name.replace("'", "").split())


def row_id(number, stars, tier):
    return f"SS_{number}{stars}{tier[0]}"


class Tables:
    """The rows of each table, and the texts that they name."""

    def __init__(self):
        self.rows = {}
        self.texts = {"EN": {}, "DE": {}}

    def add(self, table, **row):
        self.rows.setdefault(table, []).append(row)

    def find(self, table, column, value):
        return next(row for row in self.rows[table] if row[column] == value)

    def text(self, key, both):
        """Adds a text, [English, German] or one for both, and answers its key."""
        self.texts["EN"][key], self.texts["DE"][key] = [both, both] if isinstance(both, str) else both
        return key


def add_move(out, move, color):
    key = out.text(f"!!MOVE_{move['id'].upper()}", move["name"])
    routine = move["routine"]
    finisher = routine == "Finisher"
    frame = f"Gem_Frame_Finisher_{color}" if finisher else f"Gem_Frame_{color}"
    out.add("Ability", ID=move["id"], A0=key, A1="Finisher" if finisher else move["id"], A2=frame,
            B0=15, B1=color, B2=move["cost"], B3=max(4, move["cost"] - 2), B4=move["id"], C0=finisher, C4=10, C5=150)
    out.add("AbilityTriggerScript", ID=move["id"], A0="DestroyRandomGems" if finisher else routine,
            A1=out.text(f"!!MOVE_DESC_{routine.upper()}", ROUTINES[routine]), A2=key,
            A3=str(move["damage"]), A4=str(move["damage"] * 6), **move["values"])


def add_group(out, star):
    """What a superstar is on every rung of the ladder."""
    number, color = star["number"], star["class"]
    group, long_group = f"SS_{number}", f"SS_{compact(star['name'])}"
    name, title, bio = (out.text(f"!!SS_{number}_{part.upper()}", star[part]) for part in ("name", "title", "bio"))
    out.add("SSGroup", ID=group, A0=name, A1=title, B1=CLASSES[color], B0=star["size"], B4=SCALES[star["size"]], B2="Intro", B5=bio,
            C4="Grey", C5=number, C6=star["style"], C7=True, C8="Roster_" + color, C9=title, D0=bio, D1=f"Look_{number}",
            D2=f"SkinBoost_{number}", D3=0, D4=f"Shard_{number}", Gt=int(star.get("gender") == "Female"), B6=f"Class_{1 + number % 3}")
    out.add("SSGroupMapLTS", ID=long_group, Short=group)
    out.add("SSGroupMapSTL", ID=group, Long=long_group)


def add_skins(out, number):
    """The usual look, and pyjamas that are for sale."""
    look, pyjamas, portrait = f"Look_{number}", f"Pyjamas_{number}", f"Portrait_{number}"
    out.add("SkinVisual", ID=look, A0=look, A10=f"SkinIcon_{number}", A3="Entrance", A4=f"ss_{number}", A6=portrait, A7=portrait,
            A8=f"!!SS_{number}_NAME", A9="1", B1="Intro")
    out.add("SkinVisual", ID=pyjamas, A0=pyjamas, A10=f"SkinIcon_{number}_Pyjamas", A3="Entrance", A4=f"ss_{number}", A5="Pyjamas",
            A6=portrait, A7=portrait, A8=out.text("!!SKIN_PYJAMAS", ["In Pyjamas", "Im Schlafanzug"]), A9="2", B1="Intro")
    out.add("Skins", SkinID=pyjamas, SSGroupID=f"SS_{number}", DisplayOrder=1, SkinVisualsID=pyjamas, Cost="HardCurrency:150",
            DuplicateConversionCurrency="SoftCurrency:2000")


def add_trainer_abilities(out, number, color):
    """Every superstar can train and coach others; every fifth is a mentor, too."""
    any_level = dict(A=f"SS_{number}", B=0, C=2147483647)
    out.add("Trainer", ID=f"Trainer_{number}", **any_level, D="Both", E="Gem_Dmg_Perc", F=color, G=0.05 + number % 5 * 0.01,
            H="SoftCurrency:500", Et=0)
    out.add("Trainer", ID=f"Coach_{number}", **any_level, D="Both", E="Move_Dmg_Perc", F="AllMoveType", G=0.04 + number % 4 * 0.01,
            H="SoftCurrency:500", Et=1)
    if number % 5 == 0:
        out.add("Trainer", ID=f"Mentor_{number}", **any_level, D="User", E="EM_Score_Stipulation_Perc", G=0.1, K="Rainbow", Et=2)


def add_innate_moves(out, star, moves):
    """Adds the superstar's own finisher. Answers the ids of the moves of its colour, the finisher, and two moves of another colour."""
    number, color = star["number"], star["class"]
    finisher = {"id": f"Finisher{number}", "name": star["finisher"], "cost": 14, "damage": 420, "routine": "Finisher",
                "values": {"B0": "2", "B1": "4"}}
    add_move(out, finisher, color)
    other_color = COLORS[(COLORS.index(color) + number) % len(COLORS)]
    return list(dict.fromkeys(move["id"] for move in moves[color] + [finisher] + moves[other_color][:2]))


def add_rung(out, star, rung, innate):
    number, color = star["number"], star["class"]
    stars, tier = LADDER[rung]
    short, long = row_id(number, stars, tier), f"SS_{compact(star['name'])}_{stars}Star_{tier}"
    power = 1.17 ** rung
    row = dict(ID=short, E8=f"SS_{number}", A0=stars, E9=tier, E5=STARS, E6=f"Evo_{color}_{stars}{tier[0]}", A7=5 + 5 * rung,
               A6="Superstar", B14=0.5, B15=min(5, 2 + stars), E2=int(60 * power), E3=int(160 * power),
               A1=f"Color_{color}", A2=ERAS[number % 3], A3=f"Stable_{star['stable']}", B0=int(900 * power), B1=int(1500 * power),
               E7=100 * (rung + 1), A9=f"SoftCurrency:{200 * (rung + 1)}", E4=0.02,
               F1=5, F2=10, F3=5, F4=10, F5=50, F6=80, F7=50, F8=80, F9=2, F10=5, F11=2, F12=5)
    for place in range(len(COLORS)):  # gem damage: best in the own colour, good in its neighbours
        weight = [1.5, 1.15, 0.9, 0.8, 0.9, 1.15][(place - COLORS.index(color)) % len(COLORS)]
        row[f"B{2 + 2 * place}"], row[f"B{3 + 2 * place}"] = int(22 * weight * power), int(40 * weight * power)
    for place, move in enumerate(innate):  # each with the level that unlocks it
        row[f"C{place}"], row[f"D{place}"] = move, [1, 1, 3, 5, 8, 12][place]
    out.add("Wrestler", **row)
    out.add("WrestlerMapLTS", ID=long, Short=short)
    out.add("WrestlerMapSTL", ID=short, Long=long)
    if tier == "Bronze":
        out.add("Poster", PosterID=f"Poster_{number}{stars}B", PosterName=f"!!SS_{number}_NAME", WrestlerToUnlock=short,
                PosterTexture=f"Poster_{number}", AbilityColor=color, TPReward=20 * stars, PosterSellValue=250 * stars)


def add_superstar(out, star, moves):
    add_group(out, star)
    add_skins(out, star["number"])
    add_trainer_abilities(out, star["number"], star["class"])
    innate = add_innate_moves(out, star, moves)
    for rung in range(len(LADDER)):
        add_rung(out, star, rung, innate)


def add_ladder(out):
    """What it costs to go up."""
    for rung, (stars, tier) in enumerate(LADDER):
        next_stars, next_tier = (stars, TIERS[TIERS.index(tier) + 1]) if tier != "Gold" else (stars + 1, "Bronze")
        cost = 400 * (rung + 1) ** 2
        name = f"r{stars}_{tier.lower()}"
        out.add("EvoParams", Parameter=f"EvoCost_{name}_to_r{next_stars}_{next_tier.lower()}_in_SoftCurrency", Value=cost)
        out.add("EvoParams", Parameter=f"FuseUpCost_{name}", Value=cost // 2)
        out.add("EvoParams", Parameter=f"Shard_FuseUpCost_{name}", Value=cost // 2)
        for color in COLORS:
            out.add("EvoTable", Parameter=f"Evo_{color}_{stars}{tier[0]}", Main_1_TokenType=f"Token_{color}",
                    Main_1_Amount=str(2 + 2 * rung), Secondary_1_TokenType=f"Token_{tier}", Secondary_1_Amount=str(stars))
    for start in range(10):
        for now in range(10):
            out.add("EvoParams", Parameter=f"EvoModifier_r{start}_to_r{now}", Value=round(1 + 0.03 * max(0, now - start), 2))
    superstar_xp = player_xp = 0
    for level in range(1, 101):
        out.add("XPTables", Level=str(level), Superstar=str(superstar_xp), PlayerRank=str(player_xp))
        superstar_xp += 60 + 3 * level * level
        player_xp += 100 + 40 * level
    for stars in range(1, 11):
        out.add("TPTable", WrestlerRarity=str(stars), **{f"L{level}": 10 * level + 5 * stars for level in range(1, 15)})


def quest_id(chapter, number):
    return f"{chapter['questIds']}{number:03}"


def map_name(chapter):
    return f"map_{chapter['id'].lower()}"


def add_chapter(out, campaign, chapter):
    chapter_id, book_key = chapter["id"], f"!!BOOK_{campaign['id'].upper()}"
    name = out.text(f"!!CHAPTER_{chapter_id}", chapter["name"])
    out.add("Chapters", ID=chapter_id, Name=name, QuestLine=chapter["line"], BookID=campaign["id"],
            BookName=out.text(book_key, campaign["name"]), BookDesc=out.text(f"{book_key}_DESC", campaign["about"]),
            MapNodeTemplateID0=chapter_id, MapNodeTemplateID1=chapter_id, MapNodeTemplateID2=chapter_id, HomeHubType=1,
            MinLeague=[1, 3, 6], BookTitleColor="255,214,64", Arena="Arena_Gym", BookTexture=campaign["id"], QABDesc=name)
    quests = {f"Q{number}": quest_id(chapter, number) for number in range(1, len(chapter["quests"]) + 1)}
    out.add("MapNodeTemplates", MapNodeTemplateID=chapter_id, MapNodeJson=map_name(chapter), BGTheme=chapter["theme"], L2="false", **quests)


def map_layout(quest_count):
    """One winding path from quest to quest, with the boss at its end."""
    nodes = []
    for number in range(1, quest_count + 1):
        boss = number == quest_count
        node = {"nid": f"Q{number}", "nt": "Quest", "c": 3 + [0, 1, 0, -1][number % 4], "r": 4 * number, "pt": "Main", "b": boss}
        if not boss:
            node["n1"] = node["nq1"] = f"Q{number + 1}"
        nodes.append(node)
    return nodes


def add_quest(out, chapter, number, next_chapter):
    """A quest with its opponents, in each difficulty. The last one of a chapter opens the next chapter."""
    quest, ident = chapter["quests"][number - 1], quest_id(chapter, number)
    boss = number == len(chapter["quests"])
    name = out.text(f"!!QUEST_{ident}", quest["name"])
    loadouts = [f"L_{ident}_{place + 1}" for place in range(len(quest["opponents"]))]
    for difficulty, suffix in enumerate(("", "_1", "_2")):
        stars, tier = LADDER[min(len(LADDER) - 1, quest["rung"] + 5 * difficulty)]
        for loadout, opponent in zip(loadouts, quest["opponents"]):
            row = out.find("Wrestler", "ID", row_id(opponent, stars, tier))
            for slot in range(3):
                out.add("QuestLoadouts" + suffix, LoadoutID=loadout, A0=row["ID"], A1=max(1, quest["level"] + 10 * difficulty),
                        A2=1 + difficulty + number // 4, A3=row[f"C{slot}"], A4=1 + difficulty * 3)
        out.add("Quest" + suffix, QuestID=ident, ShortID=str(100 * int(chapter["id"][1:]) + number), A0=chapter["id"], A1=name,
                C8=str(number), A2="TagTeam" if len(loadouts) > 1 else "Single", B5=20 + 5 * number + 30 * difficulty,
                C9=str(boss).lower(), C7=next_chapter if boss else "", C4=str(number == 1).lower(), D1=5, C1="Loot_Road",
                C0="HardCurrency:10" if boss else f"SoftCurrency:{200 * number}",
                **{f"B{place}": loadout for place, loadout in enumerate(loadouts)})


def add_campaign(out, campaign):
    """Chapters with their quests. Answers the layout files of their maps."""
    chapters = campaign["chapters"]
    for chapter in chapters:
        add_chapter(out, campaign, chapter)
    following = [chapter["id"] for chapter in chapters[1:]] + [""]
    for chapter, next_chapter in zip(chapters, following):
        for number in range(1, len(chapter["quests"]) + 1):
            add_quest(out, chapter, number, next_chapter)
    return {f"{map_name(chapter)}.json": map_layout(len(chapter["quests"])) for chapter in chapters}


def full_record(out, owned, unique):
    """A superstar as the server keeps it for a player."""
    tier, stars = owned.get("tier", "Bronze"), owned.get("stars", 1)
    row = out.find("Wrestler", "ID", row_id(owned["number"], stars, tier))
    xp = int(out.find("XPTables", "Level", str(owned.get("level", 1)))["Superstar"])
    moves = [row[f"C{place}"] for place in range(10) if f"C{place}" in row]
    started_stars, started_tier = owned.get("started", [stars, tier])
    points = owned.get("move_points", []) + [0] * len(moves)
    skin = f"Pyjamas_{owned['number']}" if owned.get("skin") else ""
    return {
        "ID": out.find("WrestlerMapSTL", "ID", row["ID"])["Long"], "UniqueID": unique,
        "CurrentHP": row["B1"], "HPUpdatedTime": 0, "HPInjuredTime": 0, "Xp": xp, "SS_TP_Pool": 20,
        "StartedRarity": started_stars, "StartedTier": started_tier, "Favorite": unique == 1, "InFightCard": False,
        "InnateCards": [{"ID": move, "Xp": spent} for move, spent in zip(moves, points)], "LearnedCards": [],
        "Loadout": [moves[0], moves[1], moves[3], "", ""], "BadgeLoadout": [0] * 5, "PassiveAbility": {},
        "TrainerIDs": [""] * 5, "Trainers": {}, "TrainingID": "",
        "SkinsOwned": [skin] if skin else [], "SkinID": skin, "SkinLocked": False, "TalentBoost": 0, "BBEquip": "", "BB": "[]", "mp": {},
    }


def full_records(out, roster):
    """All superstars of a player. Trainers and those they train know of each other."""
    records = {owned["number"]: full_record(out, owned, unique) for unique, owned in enumerate(roster, 1)}
    for owned in roster:
        trainee = records[owned["number"]]
        for place, number in enumerate(owned.get("trainers", [])):
            trainee["TrainerIDs"][place] = records[number]["ID"]
            records[number]["TrainingID"] = trainee["ID"]
    return list(records.values())


def make(superstars, moves, campaign):
    out = Tables()
    for color in COLORS:
        for move in moves[color]:
            add_move(out, move, color)
    for star in superstars:
        add_superstar(out, star, moves)
    add_ladder(out)
    return out, add_campaign(out, campaign)
