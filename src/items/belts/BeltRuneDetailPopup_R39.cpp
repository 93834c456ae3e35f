#include "items/belts/BeltRuneDetailPopup_R39.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/rules/BuffData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/belts/BeltBonusData.h"
#include "items/belts/BeltGeneratorData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BuffRuneGeneratorData.h"
#include "items/belts/RuneEffectData.h"
#include "items/belts/RuneItem_R39.h"
#include "items/belts/RuneRarityData.h"
#include "items/belts/RuneSetData.h"
#include "items/belts/RuneTileScript_R39.h"
#include "items/RewardEntry.h"
#include "superstars/rows/EraAndStableData.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(BeltRuneDetailTile_R39)
{
    TEMPLATE("Prefabs/Runes/Fact");
    FIELDS(mIconLeft, mDescLeftLbl, mDescRightLbl, mTooltipGO)
    BUTTONS(OnClickTooltip)
}
DESCRIBE(BeltRuneDetailPopup_R39)
{
    TEMPLATE("Prefabs/frontEnd_belt_rune_detail_popup");
    FIELDS(mTitle, beltTile, runeTile, mContainer, mTileTemplate)
}

static constexpr const char* kScreen = "frontEnd_belt_rune_detail_popup";
static const ScreenFacts s_facts(kScreen, {.barWhenItComes = TitleBarStays::Always});

static std::string Text(std::string_view key) { return ZQXLocalization::Get(key); }
using Facts = List<BeltRuneFact>;

// ---- One line

void BeltRuneDetailTile_R39::Populate(const BeltRuneFact& fact)
{
    m_possible = fact.possible;
    m_title = fact.title;
    Write(mDescLeftLbl, fact.left);
    Write(mDescRightLbl, fact.right);
    Switch(mDescRightLbl, !fact.right.empty());
    Switch(mTooltipGO, !m_possible.empty());
    Switch(mIconLeft, !fact.icon.empty());
    if (!fact.icon.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(fact.icon, mIconLeft);
}

void BeltRuneDetailTile_R39::OnClickTooltip()
{
    if (!m_possible.empty())
        UIToolTipController::Instance()->Show(mTooltipGO,
            {.tailDirection = UIToolTipController::TailDirection::AutoUpDown, .fixedWidth = 400},
            m_title + (m_title.empty() ? "- " : "\n- ") + JoinTexts(m_possible, "\n- "));
}

// ---- What there is to tell

// One way is certain, and said at once; several are a surprise.
static void AddFact(Facts& facts, const char* title, const char* listTitle, const List<std::string>& ways)
{
    if (ways.size() == 1) facts.Add({Text(title), ways[0]});
    else if (ways.size() > 1) facts.Add({Text(title), Text("!!R39_GEN_POPUP_VARIABLE_TXT"), "", ways, Text(listTitle)});
}

template <class Names>
static List<std::string> NamesOf(const List<std::string>& ids, Names name)
{
    List<std::string> names;
    for (const std::string& id : ids)
        if (const std::string text = name(id); !text.empty()) names.Add(text);
    return names;
}

static std::string NameOfBonus(const std::string& id)
{
    const Ptr<BeltBonusData> row = BeltBonusDataManager_R39::Instance().GetData(id);
    return ToLower(id) == "none" ? Text("!!R39_STRAP_GEN_POPUP_BONUS_NONE_TXT") : row ? row->Name() : "";
}

static std::string NameOfGroup(const std::string& id)
{
    if (id == "Male") return Text("!!R39_STRAP_GEN_POPUP_REQ_MALE_TXT");
    if (id == "Female") return Text("!!R39_STRAP_GEN_POPUP_REQ_FEM_TXT");
    const Ptr<EraAndStableData> group = EraAndStableDataManager::Instance().GetData(id, true);
    return group ? Text(group->Name()) : "";
}

static std::string WithStars(const BeltRarityData& rarity)
{
    return ZQXLocalization::Fill("!!R39_SS_STAR_REQUIREMENT", rarity.SSRestriction);
}

static Facts Describe(const BeltItem_R39& belt)
{
    Facts facts;
    if (const Ptr<NonBuffRuneEffectData> effect = belt.beltBonus ? belt.beltBonus->EffectData() : nullptr)
        facts.Add({belt.beltBonus->Name() + ": " + effect->GetDesc(1), "", effect->Texture});
    const Ptr<BeltRarityData> rarity = belt.BeltRarityData();
    if (!rarity) return facts;
    facts.Add({Text("!!R39_GEN_POPUP_RARITY_TXT"), rarity->Name()});
    facts.Add({Text("!!R39_STRAP_GEN_POPUP_SLOT_TXT"), std::to_string(rarity->AllAvailableSlot())});
    List<std::string> groups = {WithStars(*rarity)};
    groups.AddAll(NamesOf(belt.Group, NameOfGroup));
    facts.Add({Text("!!R39_STRAP_GEN_POPUP_REQ_TXT"), JoinTexts(groups, "\n")});
    return facts;
}

static Facts Describe(const BeltGeneratorData& belt)
{
    Facts facts;
    if (belt.Bonuses.size() != 1 || ToLower(belt.Bonuses[0]) != "none")
        AddFact(
            facts, "!!R39_STRAP_GEN_POPUP_BONUS_EFF_TXT", "!!R39_STRAP_GEN_POPUP_BONUS_TOOTIP_TITLE", NamesOf(belt.Bonuses, NameOfBonus));
    const auto rowOf = [](const std::string& id) { return BeltRarityDataManager_R39::Instance().GetData(id); };
    AddFact(facts, "!!R39_GEN_POPUP_RARITY_TXT", "!!R39_GEN_POPUP_RARITY_TOOTIP_TITLE", NamesOf(belt.Rarities, [&](const std::string& id) {
        const Ptr<BeltRarityData> row = rowOf(id);
        return !row ? ""
               : belt.Rarities.size() == 1
                   ? row->Name()
                   : ZQXLocalization::Fill("!!R39_STRAP_GEN_POPUP_SLOT_FIXED_TXT", row->AllAvailableSlot(), row->Name());
    }));
    const Ptr<BeltRarityData> least = belt.Rarities.empty() ? nullptr : rowOf(belt.Rarities[0]);
    const Ptr<BeltRarityData> most = belt.Rarities.empty() ? nullptr : rowOf(belt.Rarities.back());
    if (least && most)
        facts.Add({Text("!!R39_STRAP_GEN_POPUP_SLOT_TXT"), least == most
                                                               ? std::to_string(most->AllAvailableSlot())
                                                               : Format("{0}–{1}", least->AllAvailableSlot(), most->AllAvailableSlot())});
    List<std::string> certain, open;
    if (least && least == most) certain.Add(WithStars(*most));
    for (const auto& [kind, ids] : belt.Groups) (ids.size() == 1 ? certain : open).AddAll(NamesOf(ids, NameOfGroup));
    if (!open.empty()) certain.Add(Text("!!R39_GEN_POPUP_VARIABLE_TXT"));
    if (!certain.empty())
        facts.Add({Text("!!R39_STRAP_GEN_POPUP_REQ_TXT"), JoinTexts(certain, "\n"), "", open, Text("!!R39_STRAP_GEN_POPUP_REQ_TXT")});
    return facts;
}

// As it is at the first level.
static std::string DescribePrimary(const BuffRuneEffectData& effect, int star)
{
    return effect.Name() + ": " +
           BuffRuneEffectData::ParseEffectValueToStr(effect.PrimaryEffectValue(star, 1), effect.ParamType(), false, true);
}

static Facts Describe(const BuffRuneGeneratorData& rune)
{
    Facts facts;
    const bool isSure = rune.PrimaryEffects.size() == 1 && rune.Stars.size() == 1;
    const auto nameOfEffect = [&](const std::string& id) {
        const Ptr<BuffRuneEffectData> row = BuffRuneEffectDataManager_R39::Instance().GetData(id);
        return !row                              ? ""
               : isSure                          ? DescribePrimary(*row, rune.Stars[0])
               : rune.PrimaryEffects.size() == 1 ? row->Name()
                                                 : row->NameForTooltip();
    };
    AddFact(facts, "!!R39_RUNE_GEN_POPUP_PRI_EFFECT_TXT", "!!R39_RUNE_GEN_POPUP_EFFECT_TOOTIP_TITLE",
        NamesOf(rune.PrimaryEffects, nameOfEffect));
    AddFact(facts, "!!R39_GEN_POPUP_RARITY_TXT", "!!R39_GEN_POPUP_RARITY_TOOTIP_TITLE", NamesOf(rune.Rarities, [](const std::string& id) {
        const Ptr<RuneRarityData> row = RuneRarityDataManager_R39::Instance().GetData(id);
        return row ? row->Name() : "";
    }));
    if (!rune.Stars.empty())
        facts.Add({Text("!!R39_RUNE_GEN_POPUP_STAR_TXT"),
            rune.Stars.size() == 1 ? std::to_string(rune.Stars[0]) : Format("{0}–{1}", rune.Stars[0], rune.Stars.back())});
    AddFact(facts, "!!R39_RUNE_GEN_POPUP_SET_BONUS_TXT", "!!R39_RUNE_GEN_POPUP_SET_TOOTIP_TITLE",
        NamesOf(rune.SetIDs, [](const std::string& id) {
            const Ptr<RuneSetData> row = RuneSetDataManager_R39::Instance().GetData(id);
            return row ? ZQXLocalization::Fill("!!R39_RUNE_GEN_POPUP_SET_FIXED_TXT", row->Required, row->Name()) : "";
        }));
    return facts;
}

static Facts Describe(const RuneItem_R39& rune)
{
    Facts facts;
    if (!rune.data) return facts;
    if (rune.Type == RuneType::Skill) {
        for (const Ptr<BuffData>& buff : rune.data->GetBuffDatas(0, RuneType::Skill, rune.ID)) facts.Add({buff->Desc});
        return facts;
    }
    if (const Ptr<BuffRuneEffectData> effect = rune.data->PrimaryEffect()) facts.Add({DescribePrimary(*effect, rune.data->StarLvl())});
    if (const Ptr<RuneRarityData> rarity = rune.data->RarityData()) facts.Add({Text("!!R39_GEN_POPUP_RARITY_TXT"), rarity->Name()});
    facts.Add({Text("!!R39_RUNE_GEN_POPUP_STAR_TXT"), std::to_string(rune.data->StarLvl())});
    if (const Ptr<RuneSetData> set = rune.data->SetData()) facts.Add({set->Describe(), set->Name()});
    return facts;
}

static Facts Describe(const InventoryItem& item)
{
    switch (item.ItemType) {
    case InventoryItemType::BeltItem: return Describe(*item.BeltData);
    case InventoryItemType::BeltGen: return Describe(*item.BeltGenerator);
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
    const Ptr<RewardEntry> reward = info->Get<Ptr<RewardEntry>>("belt_rune_data");
    Write(mTitle, reward->GetItemName());
    Empty(mContainer);
    if (const Ptr<InventoryItem>& item = reward->ItemRewarded) {
        ShowTile(*item);
        for (const BeltRuneFact& fact : Describe(*item))
            Instantiate(mTileTemplate, mContainer)->GetComponent<BeltRuneDetailTile_R39>()->Populate(fact);
    }
    co_await UIScreen::PushRoutine(info);
}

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
