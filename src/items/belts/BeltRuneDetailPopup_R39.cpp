#include "items/belts/BeltRuneDetailPopup_R39.h"

#include "battle/rules/BuffData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/BeltGeneratorData.h"
#include "items/belts/BeltGroupRequirementTile_R41.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltScreens.h"
#include "items/belts/plates/BuffRuneGeneratorData.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneRarityData.h"
#include "items/belts/plates/RuneSetData.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "items/RewardEntry.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(BeltRuneDetailTile_R39)
{
    TEMPLATE("Prefabs/Runes/Fact");
    FIELDS(mIconLeft, mDescLeftLbl, mDescRightLbl, mTooltipGO, mStarGO, mStarSeparateGO, mStarFromLbl, mStarToLbl, newGroupRequire,
        newGroupRequireTile)
    OPTIONAL_FIELDS(mBackgroundImg, mBlueBackgroundSprite, mGreyBackgroundSprite, mStarFromImg, mStarToImg, mBeltSlotBackgroundSprites,
        mBeltBonusRandomSprite)
    BUTTONS(OnClickTooltip)
}
DESCRIBE(BeltRuneDetailTooltipTile_R39)
{
    TEMPLATE("Prefabs/Runes/Way");
    FIELDS(mIcon, mDescLbl)
}
DESCRIBE(BeltRuneDetailPopup_R39)
{
    TEMPLATE("Prefabs/frontEnd_belt_rune_detail_popup");
    FIELDS(mTitle, mTooltipTitle, beltTile, runeTile, mContainer, mTileSmallTemplate, tooltip, mTooltipTemplate, mTooltipContainer)
    BUTTONS(HideTooltip)
}

static constexpr const char* kScreen = "frontEnd_belt_rune_detail_popup";
static const ScreenFacts s_facts(kScreen, {.barWhenItComes = TitleBarStays::Always});

static std::string Text(std::string_view key) { return ZQXLocalization::Get(key); }
using Facts = List<BeltRuneFact>;
using TileType = BeltRuneDetailTileType;
using Ways = List<BeltRuneWay>;

// ---- One line

void BeltRuneDetailTile_R39::Populate(const BeltRuneFact& fact, const Ref<BeltRuneDetailPopup_R39>& popup)
{
    mScreen = popup;
    m_fact = fact;
    Write(mDescLeftLbl, fact.left);
    Write(mDescRightLbl, fact.right);
    Switch(mDescRightLbl, !fact.right.empty());
    Switch(mTooltipGO, !fact.ways.empty());
    ShowPicture(fact.icon, mIconLeft);
    if (fact.type == TileType::BeltGenBonus && !fact.ways.empty()) ShowPicture(mBeltBonusRandomSprite, mIconLeft);
    Switch(mStarGO, !fact.to.empty());
    Write(mStarFromLbl, fact.from);
    Write(mStarToLbl, fact.to);
    Switch(mStarFromLbl, !fact.from.empty());
    Switch(mStarSeparateGO, !fact.from.empty());
    const auto signOf = [this](const Ptr<BeltRarityData>& rarity) {
        const bool isKnown = rarity && rarity->intBeltRarity() < mBeltSlotBackgroundSprites.Count();
        return isKnown ? mBeltSlotBackgroundSprites[size_t(rarity->intBeltRarity())] : nullptr;
    };
    ShowPicture(fact.from.empty() ? nullptr : signOf(fact.least), mStarFromImg);
    ShowPicture(signOf(fact.most), mStarToImg);
    const Ptr<Sprite>& ground = fact.ways.empty() && fact.from.empty() ? mGreyBackgroundSprite : mBlueBackgroundSprite;
    if (mBackgroundImg && ground) mBackgroundImg->SetSprite(ground);
    Switch(newGroupRequire, bool(fact.wearers));
    if (fact.wearers) ShowRequirements(fact.wearers);
}

void BeltRuneDetailTile_R39::OnClickTooltip() { mScreen->OnClickTooltip(m_fact.type, mTooltipGO, m_fact.ways); }

void BeltRuneDetailTile_R39::OnClickRequirement(const List<std::string>& requirements, const Ref<SceneObject>& anchor)
{
    Ways ways;
    for (const std::string& name : requirements) ways.Add({name});
    mScreen->OnClickTooltip(m_fact.type, anchor, ways);
}

// First the stars, then what is certain, and last all that is still open.
void BeltRuneDetailTile_R39::ShowRequirements(const Ptr<BeltGeneratorData>& generator)
{
    Empty(newGroupRequire);
    const auto add = [this] { return Instantiate(newGroupRequireTile, newGroupRequire)->GetComponent<BeltGroupRequirementTile_R41>(); };
    if (generator->Rarities.size() == 1)
        add()->Populate(false, BeltGroupRequirementTile_R41::DEFAULT_STARS, {}, nullptr, generator->Rarities[0]);
    List<std::string> open;
    for (const auto& [kind, ids] : generator->Groups) {
        if (ids.size() == 1) add()->Populate(false, ids[0], {}, nullptr, "");
        else open.AddAll(ids);
    }
    if (!open.empty()) add()->Populate(true, "", open, this, "");
}

// ---- What there is to tell

// One way is certain, and said at once; several are a surprise.
static void AddFact(Facts& facts, TileType type, const char* title, const Ways& ways)
{
    if (ways.size() == 1) facts.Add({.type = type, .left = Text(title), .right = ways[0].text, .icon = ways[0].icon});
    else if (ways.size() > 1) facts.Add({.type = type, .left = Text(title), .right = Text("!!R39_GEN_POPUP_VARIABLE_TXT"), .ways = ways});
}

template <class Find>
static Ways WaysOf(const List<std::string>& ids, Find find)
{
    Ways ways;
    for (const std::string& id : ids)
        if (const BeltRuneWay way = find(id); !way.text.empty()) ways.Add(way);
    return ways;
}

static void AddNumbers(Facts& facts, TileType type, const char* title, int from, int to)
{
    facts.Add({.type = type, .left = Text(title), .from = from == to ? "" : std::to_string(from), .to = std::to_string(to)});
}

static void AddPlaces(Facts& facts, TileType type, const Ptr<BeltRarityData>& least, const Ptr<BeltRarityData>& most)
{
    AddNumbers(facts, type, "!!R39_STRAP_GEN_POPUP_SLOT_TXT", least->AllAvailableSlot(), most->AllAvailableSlot());
    facts.back().least = least;
    facts.back().most = most;
}

// ---- Belts

static Facts Describe(const BeltItem_R39& belt)
{
    Facts facts;
    if (const Ptr<NonBuffRuneEffectData> effect = belt.beltBonus ? belt.beltBonus->EffectData() : nullptr)
        facts.Add({.type = TileType::BeltBonus, .left = belt.beltBonus->Name() + ": " + effect->GetDesc(1), .icon = effect->Texture});
    const Ptr<BeltRarityData> rarity = belt.BeltRarityData();
    if (!rarity) return facts;
    facts.Add({.type = TileType::BeltRarity, .left = Text("!!R39_GEN_POPUP_RARITY_TXT"), .right = rarity->Name()});
    AddPlaces(facts, TileType::BeltSlot, rarity, rarity);
    List<std::string> lines;
    List<std::string> groups = {BeltGroupRequirementTile_R41::DEFAULT_STARS};
    groups.AddAll(belt.Group);
    for (const std::string& id : groups)
        if (const std::string name = BeltGroupRequirementTile_R41::Describe(id, rarity->ID); !name.empty()) lines.Add(name);
    facts.Add({.type = TileType::BeltGroup, .left = Text("!!R39_STRAP_GEN_POPUP_REQ_TXT"), .right = JoinTexts(lines, "\n")});
    return facts;
}

static BeltRuneWay DescribeBonus(const std::string& id)
{
    if (ToLower(id) == "none") return {Text("!!R39_STRAP_GEN_POPUP_BONUS_NONE_TXT")};
    const Ptr<BeltBonusData> row = BeltBonusDataManager_R39::Instance().GetData(id);
    const Ptr<NonBuffRuneEffectData> effect = row ? row->EffectData() : nullptr;
    return {row ? row->Name() : "", effect ? effect->Texture : ""};
}

static Facts Describe(const Ptr<BeltGeneratorData>& belt)
{
    Facts facts;
    const List<std::string>& rarities = belt->Rarities;
    const auto rowOf = [](const std::string& id) { return BeltRarityDataManager_R39::Instance().GetData(id); };
    if (belt->Bonuses.size() != 1 || ToLower(belt->Bonuses[0]) != "none")
        AddFact(facts, TileType::BeltGenBonus, "!!R39_STRAP_GEN_POPUP_BONUS_EFF_TXT", WaysOf(belt->Bonuses, DescribeBonus));
    AddFact(facts, TileType::BeltGenRarity, "!!R39_GEN_POPUP_RARITY_TXT", WaysOf(rarities, [&](const std::string& id) -> BeltRuneWay {
        const Ptr<BeltRarityData> row = rowOf(id);
        if (!row) return {};
        return {rarities.size() == 1 ? row->Name()
                                     : ZQXLocalization::Fill("!!R39_STRAP_GEN_POPUP_SLOT_FIXED_TXT", row->AllAvailableSlot(), row->Name())};
    }));
    const Ptr<BeltRarityData> least = rarities.empty() ? nullptr : rowOf(rarities[0]),
                              most = rarities.empty() ? nullptr : rowOf(rarities.back());
    if (least && most) AddPlaces(facts, TileType::BeltGenSlot, least, most);
    if (rarities.size() == 1 || !belt->Groups.empty())
        facts.Add({.type = TileType::BeltGenGroup, .left = Text("!!R39_STRAP_GEN_POPUP_REQ_TXT"), .wearers = belt});
    return facts;
}

// ---- Runes

// As it is at the first level.
static std::string DescribePrimary(const BuffRuneEffectData& effect, int star)
{
    return effect.Name() + ": " +
           BuffRuneEffectData::ParseEffectValueToStr(effect.PrimaryEffectValue(star, 1), effect.ParamType(), false, true);
}

static Facts Describe(const BuffRuneGeneratorData& rune)
{
    Facts facts;
    const List<int>& stars = rune.Stars;
    AddFact(facts, TileType::BuffRuneGenPrimaryEffect, "!!R39_RUNE_GEN_POPUP_PRI_EFFECT_TXT",
        WaysOf(rune.PrimaryEffects, [&](const std::string& id) -> BeltRuneWay {
            const Ptr<BuffRuneEffectData> row = BuffRuneEffectDataManager_R39::Instance().GetData(id);
            if (!row) return {};
            if (rune.PrimaryEffects.size() > 1) return {row->NameForTooltip()};
            return {stars.size() == 1 ? DescribePrimary(*row, stars[0]) : row->Name()};
        }));
    AddFact(
        facts, TileType::BuffRuneGenRarity, "!!R39_GEN_POPUP_RARITY_TXT", WaysOf(rune.Rarities, [](const std::string& id) -> BeltRuneWay {
            const Ptr<RuneRarityData> row = RuneRarityDataManager_R39::Instance().GetData(id);
            return {row ? row->Name() : ""};
        }));
    if (!stars.empty()) AddNumbers(facts, TileType::BuffRuneGenRuneStar, "!!R39_RUNE_GEN_POPUP_STAR_TXT", stars[0], stars.back());
    AddFact(facts, TileType::BuffRuneGenRuneSet, "!!R39_RUNE_GEN_POPUP_SET_BONUS_TXT",
        WaysOf(rune.SetIDs, [](const std::string& id) -> BeltRuneWay {
            const Ptr<RuneSetData> row = RuneSetDataManager_R39::Instance().GetData(id);
            if (!row) return {};
            return {ZQXLocalization::Fill("!!R39_RUNE_GEN_POPUP_SET_FIXED_TXT", row->Required, row->Name()), row->Picture()};
        }));
    return facts;
}

static Facts Describe(const RuneItem_R39& rune)
{
    Facts facts;
    if (!rune.data) return facts;
    if (rune.Type == RuneType::Skill) {
        for (const Ptr<BuffData>& buff : rune.data->GetBuffDatas(0, RuneType::Skill, rune.ID))
            facts.Add({.type = TileType::SkillRuneDesc, .left = buff->Desc});
        return facts;
    }
    const int stars = rune.data->StarLvl();
    if (const Ptr<BuffRuneEffectData> effect = rune.data->PrimaryEffect())
        facts.Add({.type = TileType::BuffRunePrimaryEffect, .left = DescribePrimary(*effect, stars)});
    if (rune.data->RarityData()) // whose name is part of the plate's and inflected like it
        facts.Add({.type = TileType::BuffRuneRarity,
            .left = Text("!!R39_GEN_POPUP_RARITY_TXT"),
            .right = Text("!!R48_MEDAL_RARITY_" + ToUpper(NameOf(rune.data->Rarity())))});
    AddNumbers(facts, TileType::BuffRuneStar, "!!R39_RUNE_GEN_POPUP_STAR_TXT", stars, stars);
    if (const Ptr<RuneSetData> set = rune.data->SetData())
        facts.Add({.type = TileType::BuffRuneSet, .left = set->Describe(), .right = set->Name()});
    return facts;
}

static Facts Describe(const InventoryItem& item)
{
    switch (item.ItemType) {
    case InventoryItemType::BeltItem: return Describe(*item.BeltData);
    case InventoryItemType::BeltGen: return Describe(item.BeltGenerator);
    case InventoryItemType::RuneItem: return Describe(*item.RuneData);
    case InventoryItemType::BuffRuneGen: return Describe(*item.BuffRuneGenerator);
    case InventoryItemType::SkillRuneGen: return Describe(RuneItem_R39(item.SkillRuneGenerator));
    default: return {};
    }
}

// ---- The popup

void BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(const Ptr<RewardEntry>& reward)
{
    UIManager::Instance()->QueuePush(kScreen, New<ScreenInfo>(ScreenInfo{{"belt_rune_data", reward}}), /*showOnTop=*/true);
}
void BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(const Ptr<InventoryItem>& item)
{
    OpenBeltRuneDetailPopup(New<RewardEntry>(item, 1));
}

Routine BeltRuneDetailPopup_R39::PushRoutine(Ptr<ScreenInfo> info)
{
    mReward = info->Get<Ptr<RewardEntry>>("belt_rune_data");
    Write(mTitle, mReward->GetItemName());
    HideTooltip();
    Empty(mContainer);
    if (const Ptr<InventoryItem>& item = mReward->ItemRewarded) {
        ShowTile(*item);
        for (const BeltRuneFact& fact : Describe(*item))
            Instantiate(mTileSmallTemplate, mContainer)->GetComponent<BeltRuneDetailTile_R39>()->Populate(fact, this);
    }
    co_await UIScreen::PushRoutine(info);
}

// ---- The ways of what is still open

static const char* TitleOf(TileType type)
{
    switch (type) {
    case TileType::BuffRuneGenPrimaryEffect: return "!!R39_RUNE_GEN_POPUP_EFFECT_TOOTIP_TITLE";
    case TileType::BuffRuneGenRuneSet: return "!!R39_RUNE_GEN_POPUP_SET_TOOTIP_TITLE";
    case TileType::BeltGenBonus: return "!!R39_STRAP_GEN_POPUP_BONUS_TOOTIP_TITLE";
    case TileType::BeltGenGroup: return "!!R39_STRAP_GEN_POPUP_REQ_TXT";
    default: return "!!R39_GEN_POPUP_RARITY_TOOTIP_TITLE";
    }
}

void BeltRuneDetailTooltipTile_R39::Populate(const BeltRuneWay& way)
{
    Write(mDescLbl, "- " + way.text);
    ShowPicture(way.icon, mIcon);
}

void BeltRuneDetailPopup_R39::OnClickTooltip(TileType type, const Ref<SceneObject>& anchor, const Ways& ways)
{
    Empty(mTooltipContainer);
    if (ways.empty()) return;
    Write(mTooltipTitle, Text(TitleOf(type)));
    for (const BeltRuneWay& way : ways)
        Instantiate(mTooltipTemplate, &mTooltipContainer->GetObject())->GetComponent<BeltRuneDetailTooltipTile_R39>()->Populate(way);
    StartRoutine(RebuildLayoutTooltipAndUpdatePos(anchor));
}

// Beside its line, as soon as it is known how high it is.
Routine BeltRuneDetailPopup_R39::RebuildLayoutTooltipAndUpdatePos(Ref<SceneObject> anchor)
{
    Switch(tooltip, true);
    co_await NextFrame();
    if (!anchor) co_return;
    const Ref<SceneObject> panel = mTooltipContainer->GetObject().GetParent();
    Vector3 place = panel->GetTransform().GetPosition();
    place.y = anchor->GetTransform().GetPosition().y;
    panel->GetTransform().SetPosition(place);
}

void BeltRuneDetailPopup_R39::HideTooltip() { Switch(tooltip, false); }

// ---- The thing itself

void BeltRuneDetailPopup_R39::ShowTile(const InventoryItem& item)
{
    const bool isBelt = item.BeltData || item.BeltGenerator, isRune = item.RuneData || item.BuffRuneGenerator || item.SkillRuneGenerator;
    Switch(beltTile, isBelt);
    Switch(runeTile, isRune);
    if (item.BeltData) beltTile->Populate(item.BeltData, nullptr);
    else if (item.BeltGenerator) beltTile->PopulateGenerator(item.BeltGenerator, nullptr, /*showRarity=*/false);
    else if (item.RuneData) runeTile->Populate(item.RuneData, nullptr);
    else if (item.BuffRuneGenerator) runeTile->PopulateGenerator(item.BuffRuneGenerator, nullptr);
    else if (item.SkillRuneGenerator) runeTile->Populate(item.SkillRuneGenerator, nullptr);
}
