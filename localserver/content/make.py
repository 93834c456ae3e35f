#!/usr/bin/env -S python3 -B
"""Turns the readable sample content of this folder into what the game downloads.

  make.py OUT     writes OUT/files (given out by the content host), OUT/tables (the same rows as JSON, for the
                  server itself), OUT/settings, OUT/player.json and OUT/beginner.json
"""
import concurrent.futures
import csv
import hashlib
import io
import json
import pathlib
import shutil
import subprocess
import sys
import tempfile
import zipfile
from xml.sax.saxutils import escape, quoteattr

import loot
import superstars

HERE = pathlib.Path(__file__).resolve().parent
ROOT = HERE.parent.parent
SCHEMAS = ROOT / "src/data/tables"

LANGUAGES = ["EN", "DE"]

# Tables that share the schema of another one.
SHARED = {"ConsumableAbility": "Ability", "BossModGemAbility": "Ability",
          "ConsumableTriggerScript": "AbilityTriggerScript", "BossModGemAbilityTriggerScript": "AbilityTriggerScript"}
# Tables with one more file for each higher difficulty.
BY_DIFFICULTY = ["Quest", "QuestLoadouts", "SurvivalMatch", "AlternateGemWeight", "GemModSpawn"]
# What all rows of a table say unless they say otherwise; {0} is the row's id.
COMMON = {"GemModifier": {"ValidGemIDs": "BLACK_GEM,RED_GEM,BLUE_GEM,GREEN_GEM,YELLOW_GEM,PURPLE_GEM",
                          "Texture1": "Gems/Modifiers/{0}", "Texture2": "Gems/Modifiers/{0}", "ShadowTexture": "Gems/Modifiers/Shadow"}}
# Tables in CSV, with the columns that a file without rows still names.
CSV = {
    "BeltBonuses": "ID,Name,EffectID,Texture",
    "BeltRarities": "ID,Name,SSRest,AvaiSlNum,SellPrice,UnlockCost,RemovalCost,BeltTexture,BeltHolderTexture",
    "BeltSlots": "ID,Name,Type,Texture",
    "BuffRuneEffects": "ID,Name,Description,TextureBg,TextureIcon,TextureFull,TriggerScript,MinVal2,MinVal3,MinVal4",
    "BuffRuneLevelUpDesc": "ID,PercMin,PercMax,Desc",
    "BuffRuneRarities": "ID,MilestoneLvl,SellPrice,RemovalCost,UnlSecEffs,Name,Textures",
    "Currency": "CurrencyID,CurrencyName",
    "GrabBags": "BagID,DisplayName,Description,DescriptionStore,BagStock,PullCount_1,ShowInStore,DropRate,Rarity,"
                "DiscountPercentage,OfferWeight",
    "InvasionCityLayout": "ID,BGTheme",
    "InvasionCityNodeLayout": "ID",
    "InvasionDetail": "ID,InvasionTemplateID,Name,PreparationStart,PreparationEnd,BattleStart,BattleEnd",
    "InvasionLeague": "ID,Name,RankPoint,RewardPointConfig",
    "InvasionMapLayout": "ID,TeamPosition,ElementIndex,CityName,Type,ImageID,InvasionCityLayoutID,Point,MultiplierImageID",
    "InvasionReward": "ID,InvasionTemplateID,League,Position,Reward",
    "InvasionRule": "ID,ImagePath,Title,Subtitle,Content",
    "InvasionSeason": "ID,Name,Start,End",
    "InvasionSeasonReward": "ID,SeasonID,League,Min,Max,Reward,RankLabel",
    "InvasionTalentExtraPoint": "ID,MinTalent,StepTalent,StepMultiplier,BaseMultiplier",
    "InvasionZone": "ID,ElementIndex,Multiple,GroupZone,ActiveBGODL,ActiveButtonODL,InactiveBGODL,InactiveButtonODL,ZonePosition",
    "ModularFTUE": "ID,TutorialID,EntryCondition,EntryParam,EntryActions,DialogText,DialogPosition,DialogType,SSGroupId,SSAnimTrigger,"
                   "SSActorPrefab,ExitCondition,ExitParam,ExitActions,StepName",
    "ModularFTUEBattle": "ID,SSID,SpawnGems,QuestID",
    "MonthlyCalendar": "ID,RewardID,Amount,Featured",
    "MonthlyCalendarAlternative": "Date,RewardID,Amount,Featured",
    "MonthlyCalendarBonus": "ClaimTarget,RewardID,Amount",
    "NewbieTorvoQuest": "ID,Reward,CompletionValue,Name,Description,Guide,Tip,Badges,"
                        "TORVODialogPlace,TORVODialogTutorialBlockID,ObjectToFocus",
    "NonBuffRuneEffects": "ID,Desc,Condition,CValues,TriggerScript,Values,TalentBoost",
    "RuneLevels": "ID,PctSuccess,PctSuccessSubs,CostUpgrade",
    "RuneSets": "ID,Name,RunesRequired,EffectID,TalentBoost,Texture,Icon",
    "SBGBoosts": "BoostID,BoostType,Texture,Name,Description,EffectType,EffectParams,DurationSeconds,DurationPull",
    "SBGEvents": "EventID,SegmentsList,DisplayName,Description,CarouselID,LootTexture,LTCCurrencyID,VIPCarouselID,Priority,SBGType,"
                 "LTCPullOptions,HCPullOptions,PullOption",
    "SBGPointRules": "ID,CompleteCondition,CompleteCount,Point,Description,CompleteObjective",
    "SBGWeightTables": "TableID,ItemsID,ItemsType,Version",
    "SubsGroup": "gate,ID,Name,PremiumContentKey1,PremiumContentKey2,PremiumContentKey3,SignUpRewards,ScheduledRewardIDs,PrivilegeIDs,"
                 "IconTextureMain,IconTexture2nd,IconTextureSignUp,CarouselID,Background,RejoinExplanation",
    "SubsPrivileges": "gate,ID,Type,Value,IconTexture,Name,Description,IsVisible",
    "SubsScheduledRewards": "gate,ID,Schedule,Rewards,IsVisible,Name,Description",
    "VersusConfig": "Key,Value",
    "VersusLeagueConfiguration": "ID,LeagueConfigurationID,LeagueID,LeagueName,TierName,IconColor,IconTexture,NotorietyMin,NotorietyMax,"
                                 "BaseODVMultipliers,VSCLimitPerPeriod",
    "VersusShopBagList": "BagID,DisplayName,Description,IsFeatureBag,Price,PurchasableLimit,Items",
    "VersusTourney": "TourneyID,TourneyDisplayName,LeagueConfigurationID,RequirementGender,Tag,IsVisibleWhenInactive,IsShowTimer,Schedule",
}
# JSON tables that must be there even when they have no rows.
JSON = """AdvancedShopItemPools AdvancedShopPoolItems AdvancedShops BeltGenerator BeltTemplates BonusObjectivePools BossModGems Boost_Parvel
    BuffRuneGenerator Consumables DailyMissions EntourageSlot EntourageSlotSet EvoParams FactionGroupQuestMilestones FactionGroupQuests
    FactionInventorySource FactionMissions FactionSoloQuests FactionTiers FactionWarTrophies FightCardSlot FlagSlots Flags GachaEvents
    LaurelRewardEvent LeagueDailyMissions LeagueObjective Lockbox LockboxRuleSets MapBGThemes MerchItems MerchRestock PTBWeightTables
    PlayerLeague PlayerRankRewards Profanity RBEEvents RBEPointMethodGroupBonus RBEPointMethodGroupEvent RBESegments RBESegments_r34
    RunesTemplates SBGSegments StoreData TagIntro Tutorials VIPPromotion VictoryAnim WrapperRBECarousel""".split()


def load(path):
    return json.loads((HERE / path).read_text(encoding="utf-8"))


def load_texts():
    """Lines of "KEY = English | German"; where the German is missing, the English stands.

    Those that the game needs before its first download begin with "*". It ships them: content/Languages is written from here."""
    texts = {language: {} for language in LANGUAGES}
    shipped = []
    for path in sorted((HERE / "texts").glob("*.txt")):
        for line in path.read_text(encoding="utf-8").splitlines():
            key, found, both = line.partition(" = ")
            if found and not line.startswith("#"):
                if key.startswith("*"):
                    key = key[1:]
                    shipped.append(f"!!{key}")
                english, _, german = both.partition(" | ")
                for language, text in zip(LANGUAGES, (english, german or english)):
                    texts[language][f"!!{key}"] = text.strip().removesuffix("|").strip().replace("\\n", "\n")
    for language in LANGUAGES:
        write_shipped(language, {key: texts[language][key] for key in shipped})
    return texts


def write_shipped(language, texts):
    entries = "".join(f"    <entry name={quoteattr(key)}>{escape(text)}</entry>\n" for key, text in texts.items())
    path, sheet = HERE / f"../../content/Languages/{language}_Main.xml", f"<entries>\n{entries}</entries>\n"
    if path.read_text(encoding="utf-8") != sheet:
        path.write_text(sheet, encoding="utf-8")


def take_texts(table, row, texts):
    """A column that says {"EN": ..., "DE": ...} becomes the key of that text."""
    ident = str(next(iter(row.values())))
    taken = {}
    for column, value in row.items():
        if isinstance(value, dict) and value.keys() == set(LANGUAGES):
            key = f"!!{table}_{ident}_{column}".upper().replace(" ", "_")
            for language in LANGUAGES:
                texts[language][key] = value[language]
            value = key
        taken[column] = value
    for column, value in COMMON.get(table, {}).items():
        taken.setdefault(column, value.format(ident))
    return taken


def side_by_side(row):
    """The items of a row, each with its own fields, become lists that run side by side."""
    items = row.get("items", [])
    columns = dict.fromkeys(column for item in items for column in item)
    return {key: value for key, value in row.items() if key != "items"} | {
        column: ",".join(str(item.get(column, 0)) for item in items) for column in columns}


def flatbuffer(table, schema, rows, folder):
    source = folder / f"{table}.json"
    source.write_text(json.dumps({"Items": rows}), encoding="utf-8")
    subprocess.run(["flatc", "--no-warnings", "--binary", "-o", folder, SCHEMAS / f"{schema}.fbs", source], check=True)
    return source.with_suffix(".bin").read_bytes()


def protobuf(table, rows):
    def text(value, indent=""):  # the text form that protoc reads
        lines = []
        for key, item in value.items():
            for one in item if isinstance(item, list) else [item]:
                if isinstance(one, dict):
                    lines += [f"{indent}{key} {{", text(one, indent + " "), indent + "}"]
                else:
                    lines.append(f"{indent}{key}: {json.dumps(one, ensure_ascii=False)}")
        return "\n".join(lines)

    command = ["protoc", f"--encode={table}Proto", f"--proto_path={SCHEMAS}", f"{table}Protobuf.proto"]
    # A file without rows would have no bytes, which the game takes for a missing one.
    return subprocess.run(command, input=text({"items": rows or [{}]}).encode(), stdout=subprocess.PIPE, check=True).stdout


def comma_separated(table, rows):
    out = io.StringIO()
    columns = list(dict.fromkeys([key for row in rows for key in row])) or CSV[table].split(",")
    writer = csv.DictWriter(out, columns, lineterminator="\n")
    writer.writeheader()
    writer.writerows(rows)
    return out.getvalue().encode()


def localization(language, texts, folder):
    # A sheet is an XML document of its own. Its texts are unescaped once more after reading.
    entries = "".join(f"<entry name={quoteattr(key)}>{escape(escape(text))}</entry>\n" for key, text in texts.items())
    sheet = f"{language}_Main"
    return flatbuffer("Localization", "Localization", [{"ID": sheet, "Key": sheet, "Value": f"<entries>\n{entries}</entries>"}], folder)


def archive(path, files):
    path.parent.mkdir(parents=True, exist_ok=True)
    with zipfile.ZipFile(path, "w", zipfile.ZIP_DEFLATED, compresslevel=6) as out:
        for name, data in sorted(files.items()):
            out.writestr(zipfile.ZipInfo(name, (2026, 1, 1, 0, 0, 0)), data, zipfile.ZIP_DEFLATED)  # a fixed date keeps its tag


def make_staged_build(folder, bundles, size):
    """The main bundles once more, named by their hashes and listed in one document. "sb_build_number" switches the game to them."""
    described = {}
    for name, data in bundles.items():
        md5 = hashlib.md5(data).hexdigest()
        (folder / md5).write_bytes(data)
        described[name] = {"m_Name": name, "m_SizeBytes": len(data), "m_MD5Hash": md5}
    batches = {"Common": ["lk_common"], "Main": [f"lk_resources_{size}", f"lk_scenes_{size}"]}
    document = {"m_BuildNumber": "1", "m_ABDesciptions": described, "m_DownloadStages": {"Startup": list(batches)},
                "m_Batches": {name: {"m_Name": name, "m_AssetBundles": names} for name, names in batches.items()}}
    (folder / f"1_supermanifest_{size}.json").write_text(json.dumps(document), encoding="utf-8")


def make_bundles(files):
    """Asset bundles are archives. Some hold the front end's scene, the others only a note: the game draws its art itself."""
    names = ["lk_common"] + [f"lk_{kind}_{size}" for kind in ("resources", "scenes") for size in ("hirez", "mhirez", "lowrez")]
    front_end = {"assets/scenes/frontendscene.json": (ROOT / "content/scenes/FrontEndScene.json").read_bytes()}
    bundles = {}
    for name in names:
        note = {f"assets/{name}.txt": f"{name}, made with the sample content"}
        archive(files / "1/Android" / name, note | (front_end if name.startswith("lk_scenes") else {}))
        bundles[name] = (files / "1/Android" / name).read_bytes()
    hashes = {name: hashlib.md5(data).hexdigest() for name, data in bundles.items()}
    archive(files / "1/Android/Android", {"assetbundlemanifest.json": json.dumps(hashes)})
    archive(files / "bundles/main/1/Android/Android", {"assetbundlemanifest.json": "{}"})

    staged = files / "staged/Android/FINAL"
    staged.mkdir(parents=True)
    for size in ("hirez", "lowrez"):
        archive(files / f"loose/main/1/Android/{size}ManifestJson.zip", {f"{size}ManifestJson.txt": json.dumps({"keys": [], "values": []})})
        make_staged_build(staged, bundles, size)


def compile_binary_tables(tables, texts):
    """The tables that have a schema, by file name, and the texts of each language. Each takes a program's run, so they run side by side."""
    with tempfile.TemporaryDirectory() as scratch, concurrent.futures.ThreadPoolExecutor() as pool:
        scratch = pathlib.Path(scratch)
        files, languages = {}, {}
        schemas = {path.stem: path.stem for path in SCHEMAS.glob("*.fbs") if path.stem != "Localization"} | SHARED
        schemas |= {f"{name}_{difficulty}": name for name in BY_DIFFICULTY for difficulty in (1, 2)}
        for table, schema in schemas.items():
            files[f"db_{table}.bin"] = pool.submit(flatbuffer, table, schema, tables.get(table, []), scratch)
        for path in SCHEMAS.glob("*Protobuf.proto"):
            table = path.stem.removesuffix("Protobuf")
            files[f"db_{table}.data"] = pool.submit(protobuf, table, tables.get(table, []))
        for language in LANGUAGES:
            (scratch / language).mkdir()
            languages[language] = pool.submit(localization, language, texts[language], scratch / language)
        return [{name: job.result() for name, job in jobs.items()} for jobs in (files, languages)]


def make_table_zips(folder, tables, texts, maps):
    """A table that has no schema and is not in CSV goes as JSON."""
    files, languages = compile_binary_tables(tables, texts)
    for table in CSV:
        files[f"db_{table}.csv"] = comma_separated(table, tables.get(table, []))
    for table in set(JSON) | set(tables):
        if not any(name.startswith(f"db_{table}.") for name in files):
            files[f"db_{table}.json"] = json.dumps(tables.get(table, [])).encode()
    files |= {name: json.dumps(layout).encode() for name, layout in maps.items()}
    files["changelist.txt"] = b"1"

    archive(folder / "Default.zip", {f"blueprints/{name}": data for name, data in files.items()})
    for language, data in languages.items():
        archive(folder / f"localization_{language}.zip", {"blueprints/db_Localization.bin": data})


def main():
    out = pathlib.Path(sys.argv[1])
    shutil.rmtree(out, ignore_errors=True)
    for folder in ("files", "tables", "settings"):
        (out / folder).mkdir(parents=True)

    cast = load("superstars.json")
    made, maps = superstars.make(cast, load("moves.json"), load("campaign.json"))
    events = loot.add(made, load("loot.json"), cast)
    texts = {language: more | made.texts[language] for language, more in load_texts().items()}
    tables = made.rows
    tables["GachaEvents"] += [take_texts("GachaEvents", row, texts) for row in events]
    for path in sorted((HERE / "tables").glob("*.json")):
        for table, rows in load(path).items():
            tables.setdefault(table, []).extend(take_texts(table, row, texts) for row in rows)

    tables["SBGWeightTables"] = [side_by_side(row) for row in tables["SBGWeightTables"]]

    make_table_zips(out / "files/blueprints", tables, texts, maps)
    make_bundles(out / "files")
    for table, rows in tables.items():
        (out / f"tables/{table}.json").write_text(json.dumps(rows), encoding="utf-8")
    for path in (ROOT / "content").glob("*settings.json"):
        shutil.copy(path, out / "settings")
    for name in ("player.json", "beginner.json"):
        player = load("player.json") | load(name)  # the beginner's file holds only what differs
        player["superstars"] = superstars.full_records(made, player.pop("roster"))
        (out / name).write_text(json.dumps(player), encoding="utf-8")


main()
