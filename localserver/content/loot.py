"""What can be opened for tokens and cash: from the readable loot.json to the rows that the game's tables hold."""

import datetime

# How the game ranks superstars, by their fame; other prizes rank by how seldom they come.
OF_FAME = {1: "RARITY3", 2: "RARITY4", 3: "RARITY5"}
RANKED = {"Belt_": "RARITY4", "Rune_": "RARITY3", "Shard_": "RARITY3"}
RANKS = ["RARITYFEATURED", "RARITY5", "RARITY4", "RARITY3", "RARITY2", "RARITY1"]

RAFFLE = {"Currency": "GachaToken", "Cost": 1, "GachaPullOption_1": 1, "GachaPullOption_2": 5, "GachaPullOption_3": 10,
          "GachaPullOption_3_Discount": 0.1, "MultiPull": 1, "Priority": 3}
# Paid by the season ticket's side of the month's track; each league has its own, like the raffle.
BOX = {"Currency": "BoxTicket", "Cost": 3, "WeightsTable": "Loot_Box", "GachaArt": "Box", "Priority": 4, "color": "violet"}


def rank_of(out, prize, weight):
    if prize.startswith("Pool_"):
        return out.find("GachaPoolsV2", "id", prize)["drops"][0]["DisplayTier"]
    seldom = weight <= 5 and not prize.startswith(("Poster_", "Token_"))  # those come in all colours
    return next((rank for kind, rank in RANKED.items() if prize.startswith(kind)), "RARITY2" if seldom else "RARITY1")


def add_draw(out, table, weights):
    """One prize with its weight, or one from a pool. The server draws by DrawOdds; the game shows what the pools hold."""
    assert sum(weights.values()) == 100, f"the weights of {table} are no percentages"
    prizes, pools = [], []
    for prize, weight in weights.items():
        item, _, amount = prize.partition(":")
        out.add("DrawOdds", ItemID=prize, **{table: weight})
        if item.startswith("Pool_"):
            pools.append(item)
        else:
            prizes.append({"Poster": item, "Amount": int(amount or 1), "DisplayTier": rank_of(out, item, weight)})
    if prizes:
        out.add("GachaPoolsV2", id=f"Prizes_{table}", drops=prizes)
    for pool in pools + [f"Prizes_{table}"] * bool(prizes):
        out.add("GachaWeights", ItemID=pool, Amount=1, DropLevel=1, Segment=[{"minLeague": 1, "maxLeague": 99, "itemlist": [table]}])


def odds_of(out, weights):
    """"20:!!GACHA_RARITY5_STRING;80:..." """
    shares = dict.fromkeys(RANKS, 0)
    for prize, weight in weights.items():
        shares[rank_of(out, prize, weight)] += weight
    return ";".join(f"{share}:!!GACHA_{rank}_STRING" for rank, share in shares.items() if share)


def praise(star, place):
    """A superstar on an event's page, with what speaks for him there."""
    features = [["CLASS", "TALENT", "HP"], ["ERA", "HP", "TALENT"], ["CLASS", "GEM:" + star["class"], "TALENT"]][place % 3]
    return ",".join([f"Poster_{star['number']}{star.get('fame', 1)}B", f"MOVE:{place}", *features])


def event_row(out, event, draws, stars):
    event = dict(event)
    raffle = event.pop("raffle", None)
    if raffle:
        event |= RAFFLE | {"WeightsTable": f"Loot_{raffle}", "GachaArt": raffle}
    if event.pop("isBox", False):
        event |= BOX
    featured = [stars[number] for number in event.pop("stars", [])]
    if featured:
        event["FeaturedItem_IDs"] = ";".join(praise(star, place) for place, star in enumerate(featured))
    event["DetailArt"] = f"UI/Gacha/{event['GachaArt']}"
    event["GachaBoxPrefab"] = "Wooden"
    color = event.pop("color", "")
    event["PanelPrefab"] = "frontEnd_gacha_tile" + "_large" * bool(featured) + (f"_{color}" if color else "")
    event["DropRate"] = odds_of(out, draws[event["WeightsTable"]])
    return event | {"Start": "", "End": ""}


def add_spotlight(out, spotlight, stars):
    """Each week belongs to the three most famous superstars of another stable."""
    start = datetime.datetime.fromisoformat(spotlight["from"])
    rows = []
    for stable in spotlight["stables"]:
        pool, table = f"Pool_{stable['id']}", f"Loot_{stable['id']}"
        members = sorted((star for star in stars.values() if star["stable"] == stable["id"] and not star.get("isLent")),
                         key=lambda star: -star.get("fame", 1))[:3]
        drops = [{"Poster": f"Poster_{star['number']}{star.get('fame', 1)}B", "Amount": 1, "DisplayTier": "RARITYFEATURED"} for star in members]
        drops[0]["Skin"] = f"Suit_{members[0]['number']}"  # the star of the show is dressed for it
        out.add("GachaPoolsV2", id=pool, drops=drops)
        weights = {pool if prize == "featured" else prize: weight for prize, weight in spotlight["draw"].items()}
        add_draw(out, table, weights)
        names = [text.format(name) for text, name in zip(spotlight["Name"].values(), stable["name"])]
        rows.append(event_row(out, {
            "Currency": "SpotlightPass", "Cost": 1, "GachaPullOption_1": 1, "GachaPullOption_2": 10, "GachaPullOption_2_Discount": 0.1,
            "MultiPull": 1, "WeightsTable": table, "GachaArt": "Spotlight", "Priority": 1, "stars": [star["number"] for star in members],
            "Name": out.text(f"!!LOOT_{stable['id'].upper()}", names), "SecondarySticker": "!!LOOT_ONE_WEEK",
            "Description": out.text(f"!!LOOT_{stable['id'].upper()}_WORDS", stable["words"])}, {table: weights}, stars))
    for week in range(spotlight["weeks"]):
        first = start + datetime.timedelta(weeks=week)
        times = [f"{day.month}/{day.day}/{day.year} 12:00 AM" for day in (first, first + datetime.timedelta(weeks=1))]
        out.add("GachaEvents", **{"ID": f"Spotlight_{first:%Y%m%d}"} | rows[week % len(rows)] | {"Start": times[0], "End": times[1]})


def add(out, loot, superstars):
    """Answers the rows of the permanent events, whose texts still stand in them."""
    stars = {star["number"]: star for star in superstars}
    for table, weights in loot["draws"].items():
        add_draw(out, table, weights)
    add_spotlight(out, loot["spotlight"], stars)
    return [event_row(out, event, loot["draws"], stars) for event in loot["events"]]
