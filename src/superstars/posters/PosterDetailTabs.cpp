// The tabs: moves, what he teaches, whom he is linked with, and his looks.
#include "battle/rules/BuffData.h"
#include "battle/rules/LinkBonusController.h"
#include "data/MiscParams.h"
#include "engine/core/Sort.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/moves/MoveInfoTileScript.h"
#include "superstars/moves/MoveTileCell.h"
#include "superstars/posters/PosterDetailTiles.h"
#include "superstars/posters/PosterManagementController.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/SkinBoostsData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/WrestlerLinksData.h"
#include "superstars/skins/SkinsGroupManager_R41.h"
#include "superstars/trainers/TrainerMoveTileController.h"
#include "ui/TemplateParts.h"

void PosterManagementController::ShowTab(int tab)
{
    for (int i = 0; i < pages.Count(); i++) Switch(pages[size_t(i)], i == tab);
}

static void PopulatePosterMoveInfoTile(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> cell)
{
    if (const Ref<MoveInfoTileScript> tile = cell->GetComponent<MoveInfoTileScript>()) tile->Populate(As<MoveTileCell>(row), false);
}

void PosterManagementController::PopulateMoveList(const Ptr<WrestlerItem>& wrestler)
{
    mMoveList.clear();
    for (const WrestlerItem::AbilityResult& found : wrestler->GetAllAbilities(MiscParams::Instance().AbilityRevealRarityMax)) {
        if (!found.ability || !found.ability->Form) continue;
        const auto cell = New<MoveTileCell>();
        cell->wrestler = found.wrestler;
        cell->ability = found.ability;
        cell->unlocked = found.unlocked;
        cell->ability_unlock_level = found.unlock_rarity;
        cell->DataPopulateCallback = &PopulatePosterMoveInfoTile;
        mMoveList.Add(cell);
    }
    MoveScroller->SetData(mMoveList);
    MoveScroller->Reset();
    if (mMoveList.empty()) return;
    const AbilityData& first = *As<MoveTileCell>(mMoveList[0])->ability->Form;
    for (const Ref<Image>& banner : FrameBanners)
        if (banner) banner->SetColor(first.GetGemColorForText());
    for (const Ref<Text>& text : {mTextClass, mSSSubName})
        if (text) text->SetColor(first.GetNameColor());
}

void PosterManagementController::PopulateTrainerSkillList(const Ptr<WrestlerItem>& wrestler)
{
    Empty(TrainerSkillGroup);
    for (const TrainerBuffs& step : TrainerDataManager::Instance().GetTrainerBuffList(*wrestler, TrainerData::TrainerType::User))
        Instantiate(TrainerSkillTemplate, TrainerSkillGroup)->GetComponent<TrainerSkillTileController>()->Populate(step);
}

void PosterManagementController::PopulateLinkList(const Ptr<WrestlerItem>& wrestler)
{
    Empty(Objstatuslink);
    Empty(looksGroup);
    const auto addBlock = [this](const Ref<SceneObject>& parent, const char* status, const char* explains) {
        const Ref<SkinsGroupManager_R41> block = Instantiate(ObjSkinBoost, parent)->GetComponent<SkinsGroupManager_R41>();
        block->Popuplate(status, explains);
        return block;
    };
    addBlock(Objstatuslink, "!!R41_SSPOSTER_LINKBONUS_TEXT", "!!R41_SSPOSTER_LINKBONUS_TOOLTIP");
    const auto groups = WrestlerLinksDataManager::Instance().GetSSLinkList(wrestler->Form->GroupID());
    if (groups.empty())
        Instantiate(ObjContentLinksTile, Objstatuslink)
            ->GetComponent<LinkInfoTileScript>()
            ->Populate("!!SSPOSTER_NO_FRIENDS_TITLE", "!!SSPOSTER_NO_FRIENDS_WORDS", "");
    for (const Ptr<EraAndStableData>& group : groups) {
        if (!group) continue;
        LinkBonusItem link;
        link.RegisterData(group);
        Instantiate(ObjContentLinksTile, Objstatuslink)
            ->GetComponent<LinkInfoTileScript>()
            ->Populate(group->Name(), BuffData(link).Desc, std::string(group->LogoTexture()));
    }
    const Ref<SkinsGroupManager_R41> looks =
        addBlock(looksGroup ? looksGroup : Objstatuslink, "!!R41_SSPOSTER_GEARBONUS_TEXT", "!!R41_SSPOSTER_GEARBONUS_TOOLTIP");
    PopulateSkinList(wrestler, looks->BoostBlockGroup, looks->SkinBlockGroup);
}

void PosterManagementController::PopulateSkinList(
    const Ptr<WrestlerItem>& wrestler, const Ref<SceneObject>& boosts, const Ref<SceneObject>& skins)
{
    const SSGroupData& group = *wrestler->Form->SSGroup();
    if (const std::string_view id = group.SkinBoostGroupID(); !id.empty())
        for (const Ptr<SkinBoostsData>& boost : SkinBoostsDataManager::Instance().GetBoostsOfGivenBoostGroupID(id))
            Instantiate(SkinBoostTile, boosts)->GetComponent<PosterSkinBoostTileScript>()->Populate(wrestler, *boost);
    List<Ptr<SkinVisualData>> visuals = group.SkinVisuals();
    StableSort(visuals, &SkinDataManager::SortByDisplayOrder);
    for (const Ptr<SkinVisualData>& visual : visuals)
        Instantiate(SkinPosterTile, skins)->GetComponent<PosterSkinTileScript>()->Populate(wrestler, visual);
}
