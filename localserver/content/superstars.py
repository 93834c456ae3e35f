"""Superstars, moves and campaign: from the readable lists to the rows that the game's tables hold."""

CLASSES = {"Black": "Striker", "Red": "Powerhouse", "Blue": "Acrobat", "Green": "Technician", "Yellow": "Showboat", "Purple": "Trickster"}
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
    return "".join(part[0].upper() + part[1:] for part in name.replace("'", "").split())


def row_id(number, stars, tier):
    return f"SS_{number}{stars}{tier[0]}"


class Tables:
    def __init__(self):
        self.rows = {}
        self.texts = {"EN": {}, "DE": {}}

    def add(self, table, **row):
        self.rows.setdefault(table, []).append(row)

    def text(self, key, both):
        self.texts["EN"][key], self.texts["DE"][key] = [both, both] if isinstance(both, str) else both
        return key


def add_move(out, move, color, finisher=False):
    key = f"!!MOVE_{move['id'].upper()}"
    out.text(key, move["name"])
    routine = "Finisher" if finisher else move["routine"]
    out.add("Ability", ID=move["id"], A0=key, A1="Finisher" if finisher else move["id"], A2=f"Gem_Frame_Finisher_{color}" if finisher else f"Gem_Frame_{color}",
            B0=15, B1=color, B2=move["cost"], B3=max(4, move["cost"] - 2), B4=move["id"], C0=finisher, C4=10, C5=150)
    out.add("AbilityTriggerScript", ID=move["id"], A0="DestroyRandomGems" if finisher else move["routine"],
            A1=out.text(f"!!MOVE_DESC_{routine.upper()}", ROUTINES[routine]), A2=key, A3=str(move["damage"]), A4=str(move["damage"] * 6), **move["values"])


def add_superstar(out, star, moves):
    number, name, color = star["number"], star["name"], star["class"]
    group, long_group, key = f"SS_{number}", f"SS_{compact(name)}", f"!!SS_{number}"
    out.text(f"{key}_NAME", name)
    out.text(f"{key}_TITLE", star["title"])
    out.text(f"{key}_BIO", star["bio"])
    look = f"Look_{number}"
    out.add("SSGroup", ID=group, A0=f"{key}_NAME", A1=f"{key}_TITLE", B1=CLASSES[color], B0=star["size"], B4={"Small": 0.92, "Medium": 1.0, "Large": 1.1}[star["size"]],
            B2="Intro", B5=f"{key}_BIO", C4="Grey", C5=number, C6=star["style"], C7=True, C8="Roster_" + color, C9=f"{key}_TITLE", D0=f"{key}_BIO", D1=look,
            D2=f"SkinBoost_{number}", D3=0, D4=f"Shard_{number}", Gt=int(star.get("gender") == "Female"), B6=f"Class_{1 + number % 3}")
    out.add("SSGroupMapLTS", ID=long_group, Short=group)
    out.add("SSGroupMapSTL", ID=group, Long=long_group)
    out.add("SkinVisual", ID=look, A0=look, A10=f"SkinIcon_{number}", A3="Entrance", A4=f"ss_{number}", A6=f"Portrait_{number}", A7=f"Portrait_{number}", A8=f"{key}_NAME",
            A9="1", B1="Intro")
    pyjamas = f"Pyjamas_{number}"
    out.add("SkinVisual", ID=pyjamas, A0=pyjamas, A10=f"SkinIcon_{number}_Pyjamas", A3="Entrance", A4=f"ss_{number}", A5="Pyjamas", A6=f"Portrait_{number}",
            A7=f"Portrait_{number}", A8=out.text("!!SKIN_PYJAMAS", ["In Pyjamas", "Im Schlafanzug"]), A9="2", B1="Intro")
    out.add("Skins", SkinID=pyjamas, SSGroupID=group, DisplayOrder=1, SkinVisualsID=pyjamas, Cost="HardCurrency:150", DuplicateConversionCurrency="SoftCurrency:2000")
    out.add("Trainer", ID=f"Trainer_{number}", A=group, B=0, C=2147483647, D="Both", E="Gem_Dmg_Perc", F=color, G=0.05 + number % 5 * 0.01, H="SoftCurrency:500", Et=0)
    out.add("Trainer", ID=f"Coach_{number}", A=group, B=0, C=2147483647, D="Both", E="Move_Dmg_Perc", F="AllMoveType", G=0.04 + number % 4 * 0.01, H="SoftCurrency:500", Et=1)
    if number % 5 == 0:
        out.add("Trainer", ID=f"Mentor_{number}", A=group, B=0, C=2147483647, D="User", E="EM_Score_Stipulation_Perc", G=0.1, K="Rainbow", Et=2)

    finisher = f"Finisher{number}"
    add_move(out, {"id": finisher, "name": star["finisher"], "cost": 14, "damage": 420, "routine": "Finisher", "values": {"B0": "2", "B1": "4"}}, color, finisher=True)
    colors = list(CLASSES)
    friend = moves[colors[(colors.index(color) + number) % 6]]
    innate = [move["id"] for move in moves[color]] + [finisher, friend[0]["id"], friend[1]["id"]]
    innate = list(dict.fromkeys(innate))

    for rung, (stars, tier) in enumerate(LADDER):
        short, long = row_id(number, stars, tier), f"{long_group}_{stars}Star_{tier}"
        power = 1.17 ** rung
        own = list(CLASSES).index(color)
        row = dict(ID=short, E8=group, A0=stars, E9=tier, E5=STARS, E6=f"Evo_{color}_{stars}{tier[0]}", A7=5 + 5 * rung, A6="Superstar", B14=0.5, B15=min(5, 2 + stars),
                   E2=int(60 * power), E3=int(160 * power), A1=f"Color_{color}", A2=ERAS[number % 3], A3=f"Stable_{star['stable']}",
                   B0=int(900 * power), B1=int(1500 * power), E7=100 * (rung + 1), A9=f"SoftCurrency:{200 * (rung + 1)}", E4=0.02,
                   F1=5, F2=10, F3=5, F4=10, F5=50, F6=80, F7=50, F8=80, F9=2, F10=5, F11=2, F12=5)
        for place in range(6):  # gem damage: best in the own colour, good in its neighbours
            weight = [1.5, 1.15, 0.9, 0.8, 0.9, 1.15][(place - own) % 6]
            row[f"B{2 + 2 * place}"], row[f"B{3 + 2 * place}"] = int(22 * weight * power), int(40 * weight * power)
        for place, move in enumerate(innate):
            row[f"C{place}"], row[f"D{place}"] = move, [1, 1, 3, 5, 8, 12][place]
        out.add("Wrestler", **row)
        out.add("WrestlerMapLTS", ID=long, Short=short)
        out.add("WrestlerMapSTL", ID=short, Long=long)
        if tier == "Bronze":
            out.add("Poster", PosterID=f"Poster_{number}{stars}B", PosterName=f"{key}_NAME", WrestlerToUnlock=short, PosterTexture=f"Poster_{number}", AbilityColor=color,
                    TPReward=20 * stars, PosterSellValue=250 * stars)


def add_ladder(out):
    """What it costs to go up."""
    for rung, (stars, tier) in enumerate(LADDER):
        next_stars, next_tier = (stars, TIERS[TIERS.index(tier) + 1]) if tier != "Gold" else (stars + 1, "Bronze")
        cost = 400 * (rung + 1) ** 2
        name = f"r{stars}_{tier.lower()}"
        out.add("EvoParams", Parameter=f"EvoCost_{name}_to_r{next_stars}_{next_tier.lower()}_in_SoftCurrency", Value=cost)
        out.add("EvoParams", Parameter=f"FuseUpCost_{name}", Value=cost // 2)
        out.add("EvoParams", Parameter=f"Shard_FuseUpCost_{name}", Value=cost // 2)
        for color in CLASSES:
            tokens = {"Main_1_TokenType": f"Token_{color}", "Main_1_Amount": str(2 + 2 * rung), "Secondary_1_TokenType": f"Token_{tier}", "Secondary_1_Amount": str(stars)}
            out.add("EvoTable", Parameter=f"Evo_{color}_{stars}{tier[0]}", **tokens)
    for start in range(10):
        for now in range(10):
            out.add("EvoParams", Parameter=f"EvoModifier_r{start}_to_r{now}", Value=round(1 + 0.03 * max(0, now - start), 2))
    superstar = player = 0
    for level in range(1, 101):
        out.add("XPTables", Level=str(level), Superstar=str(superstar), PlayerRank=str(player))
        superstar += 60 + 12 * level * level // 4
        player += 100 + 40 * level
    for stars in range(1, 11):
        out.add("TPTable", WrestlerRarity=str(stars), **{f"L{level}": 10 * level + 5 * stars for level in range(1, 15)})


def add_campaign(out, campaign):
    """Chapters with their quests and opponents, in three difficulties. Returns the layout files of the maps."""
    maps = {}
    names = {}
    ids = [chapter["id"] for chapter in campaign["chapters"]]
    opens = dict(zip(ids, ids[1:]))
    for chapter in campaign["chapters"]:
        cid = chapter["id"]
        quests = {f"Q{n}": f"{chapter['questIds']}{n:03}" for n in range(1, len(chapter["quests"]) + 1)}
        out.add("Chapters", ID=cid, Name=out.text(f"!!CHAPTER_{cid}", chapter["name"]), QuestLine=chapter["line"], BookID=campaign["id"],
                BookName=out.text(f"!!BOOK_{campaign['id'].upper()}", campaign["name"]), BookDesc=out.text(f"!!BOOK_{campaign['id'].upper()}_DESC", campaign["about"]),
                MapNodeTemplateID0=cid, MapNodeTemplateID1=cid, MapNodeTemplateID2=cid, HomeHubType=1, MinLeague=[1, 3, 6], BookTitleColor="255,214,64", Arena="Arena_Gym",
                BookTexture=campaign["id"], QABDesc=f"!!CHAPTER_{cid}")
        out.add("MapNodeTemplates", MapNodeTemplateID=cid, MapNodeJson=f"map_{cid.lower()}", BGTheme=chapter["theme"], L2="false", **quests)
        nodes = []
        for n, (node, quest) in enumerate(quests.items(), 1):
            following = f"Q{n + 1}" if n < len(quests) else ""
            nodes.append({"nid": node, "nt": "Quest", "c": 3 + [0, 1, 0, -1][n % 4], "r": 4 * n, "pt": "Main", "b": not following}
                         | ({"n1": following, "nq1": following} if following else {}))
        maps[f"map_{cid.lower()}.json"] = nodes
        for n, quest in enumerate(chapter["quests"], 1):
            names[quests[f"Q{n}"]] = (cid, quest, n, n == len(quests), f"!!QUEST_{quests[f'Q{n}']}")
    for quest, (cid, about, n, boss, key) in names.items():
        out.text(key, about["name"])
        for difficulty, suffix in enumerate(("", "_1", "_2")):
            rung = min(len(LADDER) - 1, about["rung"] + 5 * difficulty)
            opponents = []
            for place, number in enumerate(about["opponents"]):
                loadout = f"L_{quest}_{place + 1}"
                opponents.append(loadout)
                moves = [row for row in out.rows["Wrestler"] if row["ID"] == row_id(number, *LADDER[rung])][0]
                for slot in range(3):
                    out.add("QuestLoadouts" + suffix, LoadoutID=loadout, A0=row_id(number, *LADDER[rung]), A1=max(1, about["level"] + 10 * difficulty),
                            A2=1 + difficulty + n // 4, A3=moves[f"C{slot}"], A4=1 + difficulty * 3)
            out.add("Quest" + suffix, QuestID=quest, ShortID=str(100 * int(cid[1:]) + n), A0=cid, A1=key, C8=str(n), A2="TagTeam" if len(opponents) > 1 else "Single",
                    B5=20 + 5 * n + 30 * difficulty, C9=str(boss).lower(), C7=opens.get(cid, "") if boss else "", C4="true" if n == 1 else "false", D1=5, C1="Loot_Road",
                    C0="HardCurrency:10" if boss else f"SoftCurrency:{200 * n}", **{f"B{place}": loadout for place, loadout in enumerate(opponents)})
    return maps


def full_record(out, owned, unique):
    """A superstar as the server keeps it for a player."""
    tier, stars = owned.get("tier", "Bronze"), owned.get("stars", 1)
    row = next(row for row in out.rows["Wrestler"] if row["ID"] == row_id(owned["number"], stars, tier))
    xp = [int(level["Superstar"]) for level in out.rows["XPTables"]][owned.get("level", 1) - 1]
    moves = [row[f"C{place}"] for place in range(10) if f"C{place}" in row]
    long = next(pair["ID"] for pair in out.rows["WrestlerMapLTS"] if pair["Short"] == row["ID"])
    started_stars, started_tier = owned.get("started", [stars, tier])
    points = owned.get("move_points", []) + [0] * len(moves)
    skin = f"Pyjamas_{owned['number']}" if owned.get("skin") else ""
    return {"ID": long, "UniqueID": unique, "CurrentHP": row["B1"], "HPUpdatedTime": 0, "HPInjuredTime": 0, "Xp": xp, "SS_TP_Pool": 20,
            "StartedRarity": started_stars, "StartedTier": started_tier, "Favorite": unique == 1, "InFightCard": False,
            "InnateCards": [{"ID": move, "Xp": spent} for move, spent in zip(moves, points)], "LearnedCards": [],
            "Loadout": (moves[:2] + [moves[3]] + [""] * 5)[:5], "BadgeLoadout": [0] * 5, "PassiveAbility": {}, "TrainerIDs": [""] * 5, "Trainers": {}, "TrainingID": "",
            "SkinsOwned": [skin] if skin else [], "SkinID": skin, "SkinLocked": False, "TalentBoost": 0, "BBEquip": "", "BB": "[]", "mp": {}}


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
    for color, name in CLASSES.items():
        for move in moves[color]:
            add_move(out, move, color)
    for star in superstars:
        add_superstar(out, star, moves)
    add_ladder(out)
    return out, add_campaign(out, campaign)
