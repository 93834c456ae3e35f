/*
 * Reads one superstar of an opponent's loadout and answers questions about it later. Read checks
 * the required keys first, then fills the fields that both sources share, and lets the source
 * decide on the rest: a versus record gets the skin check, the owned skins and the posters, an
 * invasion the hp. Badges, moves and trainers all go through ReadItems.
 */
#include "pvp/LKOpponentWrestlerData.h"

#include "core/TFUtils.h"
#include "engine/core/Text.h"
#include "items/posters/MomentPosterBoostItem.h"
#include "items/posters/MomentPosterItem.h"
#include "pvp/LKWrestlerData.h"
#include "pvp/PvpReports.h"
#include "superstars/model/Trainer.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/stack/UIManager.h"

// "abc:5" gives the ID abc and level 5, while "abc" and "a:b:5" split into one and three parts and
// give null.
Ptr<LKOpponentItemInfo> LKOpponentItemInfo::FromText(std::string_view text)
{
    const List<std::string> parts = Split(text, ':');
    if (parts.size() != 2) return nullptr;
    return New<LKOpponentItemInfo>(LKOpponentItemInfo{parts[0], TFUtils::GetIntValue(parts[1])});
}

// What cannot be read leaves its place empty.
static List<Ptr<LKOpponentItemInfo>> ReadItems(const Value& record, std::string_view key)
{
    List<Ptr<LKOpponentItemInfo>> items;
    if (const Value* texts = record.Find(key))
        for (const Value& text : texts->List()) items.Add(LKOpponentItemInfo::FromText(text.To<std::string>()));
    return items;
}

static List<Ptr<Trainer>> ReadTrainers(const Value& record)
{
    List<Ptr<Trainer>> trainers;
    for (const Ptr<LKOpponentItemInfo>& item : ReadItems(record, "trainers")) {
        // An unreadable text, an empty id, the word null or level 0 all leave a null here, so the
        // trainers behind it keep their index.
        const bool isTaken = item && !item->ID.empty() && item->ID != "null" && item->level != 0;
        trainers.Add(isTaken ? New<Trainer>(item->ID, item->level, false, true) : nullptr);
    }
    return trainers;
}

// A skin that no table knows gives way to the superstar's own.
static void CheckSkin(LKOpponentWrestlerData& superstar)
{
    // Without a UIManager the skin stays as it was read and the skin table is not asked.
    if (!UIManager::HasInstance() || SkinVisualDataManager::Instance().ContainsKey(superstar.skinVisualID)) return;
    // Only an id that was given and is not in the table is reported; an empty one is replaced
    // silently.
    if (!superstar.skinVisualID.empty()) LKAnalyticsManager::TrackOpponentLoadoutError();
    const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(superstar.ID);
    if (row && row->SSGroup()) superstar.skinVisualID = row->SSGroup()->DefaultSkinVisualID();
}

Ptr<LKOpponentWrestlerData> LKOpponentWrestlerData::Read(const Value& record, OpponentSource source)
{
    const bool isVersus = source == OpponentSource::Versus;
    // A versus record throws at the first key it lacks, before anything is built.
    // LKOpponentData::Read does not catch this, so one incomplete superstar ends the reading of
    // its whole opponent.
    for (const char* key : {"ss_id", "level", "badges", "moves", "talent"})
        if (isVersus && !record.Contains(key)) throw MissingKey(key);

    const auto superstar = New<LKOpponentWrestlerData>();
    superstar->ID = TFUtils::LoadString(record, "ss_id", "");
    superstar->level = TFUtils::LoadInt(record, "level", 0);
    superstar->talent = TFUtils::LoadInt(record, "talent", 0);
    // The key is tested first so that a missing one keeps the 0 of the field and does not turn
    // into -1.
    if (record.Contains("start_star")) superstar->StartedRarity = TFUtils::LoadInt(record, "start_star", -1);
    superstar->badges = ReadItems(record, "badges");
    superstar->cards = ReadItems(record, "moves");
    // The optional stays unset when the record has no such key, which is not the same as an empty
    // list.
    if (record.Contains("trainers")) superstar->trainers = ReadTrainers(record);
    superstar->skinVisualID = TFUtils::LoadString(record, "skin", "");
    if (isVersus) CheckSkin(*superstar);
    superstar->skinBoostCount = TFUtils::LoadInt(record, "skin_boost_count", 0);
    if (isVersus && record.Contains("skin_owned")) {
        superstar->skin_owned = TFUtils::LoadList<std::string>(record, "skin_owned");
        // The owned skins overrule the figure read above: with three ids listed the count is 3,
        // whatever skin_boost_count says.
        superstar->skinBoostCount = superstar->skin_owned.Count();
    }
    if (!isVersus) superstar->hp = TFUtils::LoadInt(record, "hp", 0);
    // For an invasion the pointer is null, so the posters stay unset, as they do when the value is
    // no map.
    if (const Value* posters = isVersus ? record.Find("mp") : nullptr; posters && posters->IsMap())
        superstar->MomentPosterBoostItems = MomentPosterItem::GetOpponentBoosts(*posters, MomentPosterGameMode::VERSUS);
    return superstar;
}

GenderType LKOpponentWrestlerData::Gender() const { return LKWrestlerData::GenderOf(ID); }

List<Ptr<WrestlerEffectDataHelper>> LKOpponentWrestlerData::GetWrestlerEffectsData() const
{
    List<Ptr<WrestlerEffectDataHelper>> effects;
    for (const auto& [source, texts] : m_effects)
        for (const std::string& text : texts) effects.push_back(New<WrestlerEffectDataHelper>(text, source));
    return effects;
}
