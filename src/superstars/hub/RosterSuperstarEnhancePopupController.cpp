/*
 * Works out what a superstar gains from its next evolution or awakening and shows the gains as
 * tiles in a popup. GetSSEnhanceInfoAtNextRarity creates the superstar's next form, and the
 * helpers turn it, or its differences from the present form, into entries. OpenEnhancePopup packs
 * superstar and list into a ScreenInfo, from which PushRoutine reads them back under the same two
 * keys. PushRoutine computes no gains itself, so the popup shows just the list that the caller
 * passed.
 */
#include "superstars/hub/RosterSuperstarEnhancePopupController.h"

#include "app/assets/ZQXTemplateManager.h"
#include "battle/rules/BuffData.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "superstars/hub/EnhanceInfoTileController.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using Type = EnhanceInfo::InfoType;

DESCRIBE(RosterSuperstarEnhancePopupController)
{
    TEMPLATE("Prefabs/frontEnd_ss_enhance_info");
    FIELDS(Description, TileGrid_Root, ScrollableTileGrid_Root, Scroller, Tile_Prefab)
    BUTTONS(OnClickClose)
}

static constexpr int kMostWithoutScrolling = 4;

// ---- The list

RosterSuperstarEnhancePopupController::InfoList RosterSuperstarEnhancePopupController::GetSSEnhanceInfoAtNextRarity(
    const Ptr<WrestlerItem>& wrestler)
{
    if (!wrestler || (!wrestler->CanEvolve() && !wrestler->CanAwakening())) return {};
    const Ptr<WrestlerItem> next = wrestler->CreateNextSS(/*maxTalent=*/true);
    // A next form with the same ID as the present one is no step up, so it gives an empty list, as
    // a missing form does.
    if (!next || !next->Form || next->Form->ID == wrestler->Form->ID) return {};
    InfoList list = {NewRarityInfo(*next)};
    const InfoList moves = NewMovesInfo(*wrestler, *next);
    // The higher cap on move levels is told only when the step brings no new move, so the list
    // holds one kind of move entry or the other.
    if (moves.empty()) list.Add(NewMoveLevelInfo(*next));
    list.AddAll(moves);
    list.AddAll(NewTrainerSlotInfo(*wrestler, *next));
    return list;
}

Ptr<EnhanceInfo> RosterSuperstarEnhancePopupController::NewRarityInfo(const WrestlerItem& next)
{
    // FillTag fills the star count into the localized text, and ReplaceAll then puts the tier's
    // name into that result.
    const std::string title =
        ReplaceAll(ZQXLocalization::FillTag("!!ROSTER_ENHANCE_RARITY_INFO", "<star_count>", std::to_string(next.Form->Rarity())), "<tier>",
            WrestlerTIerExtensions::ToLocalizedString(next.Form->Tier()));
    return New<EnhanceInfo>(Type::MaxLevel, title,
        ZQXLocalization::FillTag("!!ROSTER_ENHANCE_RARITY_INFO_DESC", "<max_level>", std::to_string(next.MaxLevel())));
}

RosterSuperstarEnhancePopupController::InfoList RosterSuperstarEnhancePopupController::NewMovesInfo(
    const WrestlerItem& now, const WrestlerItem& next)
{
    InfoList list;
    for (size_t i = 0; i < next.InnateCards.size(); ++i) {
        const Ptr<AbilityItem>& move = next.InnateCards[i];
        // A move is new when its slot was empty or did not exist before. With three filled slots
        // now and four in the next form, only index 3 gives an entry. A different move in a slot
        // that was already filled is not listed.
        if (!move || !move->Form || (i < now.InnateCards.size() && now.InnateCards[i])) continue;
        list.Add(New<EnhanceInfo>(Type::NewMove,
            ZQXLocalization::FillTag("!!ROSTER_ENHANCE_NEW_MOVE_INFO", "<new_move>", move->Form->Name()), move->GetParsedDescription()));
    }
    return list;
}

Ptr<EnhanceInfo> RosterSuperstarEnhancePopupController::NewMoveLevelInfo(const WrestlerItem& next)
{
    return New<EnhanceInfo>(Type::NewMoveLevel, ZQXLocalization::Get("!!ROSTER_ENHANCE_NEW_MOVE_LEVEL_INFO"),
        ZQXLocalization::FillTag(
            "!!ROSTER_ENHANCE_NEW_MOVE_LEVEL_INFO_DESC", "<max_level>", std::to_string(AbilityItem::GetAbilityLevelCap(next))));
}

RosterSuperstarEnhancePopupController::InfoList RosterSuperstarEnhancePopupController::NewTrainerSlotInfo(
    const WrestlerItem& now, const WrestlerItem& next)
{
    // Going from 1 slot to 3 gives one entry with 2 in its text and on its badge, not two entries.
    // An equal or smaller count gives none.
    const int more = next.Form->GetTrainerSlotCountForWrestler() - now.Form->GetTrainerSlotCountForWrestler();
    if (more <= 0) return {};
    const auto info = New<EnhanceInfo>(Type::NewTrainerSkill, ZQXLocalization::Get("!!ROSTER_ENHANCE_NEW_TRAINER_SLOT_INFO"),
        ZQXLocalization::FillTag("!!ROSTER_ENHANCE_NEW_TRAINER_SLOT_INFO_DESC", "<value>", std::to_string(more)));
    info->BadgeCount = more;
    return {info};
}

RosterSuperstarEnhancePopupController::InfoList RosterSuperstarEnhancePopupController::NewTrainerSkilleInfo(
    const WrestlerItem& now, const WrestlerItem& next)
{
    InfoList list;
    List<Ptr<BuffData>> known;
    List<TrainerBuffs> tiers = TrainerDataManager::Instance().GetTrainerBuffList(now, TrainerData::TrainerType::User);
    for (auto tier = tiers.rbegin(); tier != tiers.rend(); ++tier) {
        if (tier->Talent < now.Talent() || tier->Talent >= next.Talent()) continue;
        for (const Ptr<BuffData>& buff : tier->Buffs) {
            // A buff can stand in several tiers. It is listed once, where the walk from the last
            // tier to the first meets it first.
            if (known.Contains(buff)) continue;
            known.Add(buff);
            list.Add(New<EnhanceInfo>(Type::NewTrainerSkill,
                ZQXLocalization::FillTag("!!ROSTER_ENHANCE_NEW_BUFF_INFO", "<talent>", Grouped(buff->MinTalent)), buff->Desc));
        }
    }
    return list;
}

// ---- The popup

void RosterSuperstarEnhancePopupController::OpenEnhancePopup(const Ptr<WrestlerItem>& wrestler, const InfoList& list)
{
    UIManager::Instance()->QueuePush(
        "frontEnd_ss_enhance_info", New<ScreenInfo>(ScreenInfo{{infoCurrentWrestler, wrestler}, {infoEnhanceItemList, list}}));
}

// PushRoutine instantiates the tiles from this field, so the fixed prefab has to be in place
// before the first push.
void RosterSuperstarEnhancePopupController::Setup() { Tile_Prefab = ZQXTemplateManager::FixPrefab(Tile_Prefab); }

static std::string Describe(const WrestlerItem& superstar)
{
    std::string text = ZQXLocalization::Get("!!ROSTER_ENHANCE_INFO_DESC");
    text = ReplaceAll(text, "<ss_name>", superstar.Form->Name());
    text = ReplaceAll(text, "<ss_title>", superstar.Form->Title());
    text = ReplaceAll(text, "<level>", std::to_string(superstar.MaxLevel()));
    // Evolution is tested first, so a superstar that could do both is described as evolving.
    const char* step = superstar.CanEvolve()      ? "!!ROSTER_ENHANCE_INFO_EVO"
                       : superstar.CanAwakening() ? "!!ROSTER_ENHANCE_INFO_ENHANCE"
                                                  : nullptr;
    return step ? ReplaceAll(text, "<enhance>", ZQXLocalization::Get(step)) : text;
}

Routine RosterSuperstarEnhancePopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    const auto superstar = info->TryGet<Ptr<WrestlerItem>>(infoCurrentWrestler);
    const InfoList list = info->Get<InfoList>(infoEnhanceItemList);
    Write(Description, superstar ? Describe(*superstar) : "");
    // Four entries still go into the plain grid; a fifth moves the whole list to the scrolling
    // one.
    const bool isShort = list.Count() <= kMostWithoutScrolling;
    const Ref<SceneObject> root = isShort ? TileGrid_Root : ScrollableTileGrid_Root;
    Switch(TileGrid_Root, isShort);
    Switch(Scroller, !isShort);
    // Tiles from an earlier opening would otherwise stay in front of the new ones.
    Empty(root);
    for (const Ptr<EnhanceInfo>& entry : list)
        Instantiate(Tile_Prefab, root)->GetComponent<EnhanceInfoTileController>()->Populate(entry->IconSprite, entry->Title, entry->Body);
    // The base routine is awaited last, so text and tiles are in place before it runs.
    co_await UIScreen::PushRoutine(info);
}
