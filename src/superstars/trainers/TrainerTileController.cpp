#include "superstars/trainers/TrainerTileController.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BuffData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "store/vip/offer/SubscriptionOfferDetailController_r32.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"

using State = TrainerData::TrainerState;

// ---- The row

TrainerTileData::TrainerTileData(Ptr<WrestlerItem> candidate, bool isPreview)
    : wrestler(std::move(candidate)), wrestlerGroup(wrestler->Form->SSGroup()), bPreview(isPreview)
{
    UpdateListTargetSS();
}

void TrainerTileData::UpdateListTargetSS()
{
    listTargetSS.clear();
    for (const Ptr<WrestlerItem>& trainee : wrestler->GetListTrainee())
        if (trainee) listTargetSS.Add(trainee);
}

void TrainerTileData::UpdateStateAndBuffList(const Ptr<WrestlerItem>& trainee)
{
    if (!std::exchange(m_hasBuffs, true))
        list = TrainerDataManager::GetFilteredBuff(
            TrainerDataManager::Instance().GetActiveBuffAsTrainer(*wrestler, TrainerDataManager::Order::ByTalent),
            TrainerData::TrainerType::User);
    if (bPreview) state = State::NotAvailable;
    else if (!listTargetSS.empty()) state = trainee && wrestler->IsTrainee(*trainee) ? State::Set : State::InTrain;
    else state = list.empty() ? State::NoBuff : State::Available;
}

// ---- The tile

DESCRIBE(TrainerTileController)
{
    FIELDS(WrestlerTilePrefab, WrestlerTileRoot, tSSName, tSSTitle, tBuff, availableValue, btnTile, Images, colCurrent, colAvailableMax,
        colAvailableMin, colNoBuffEffect, colInTraining, colGrayout)
    OPTIONAL_FIELDS(
        AvailableObject, InactiveOverlayObject, GetInLootOverlayObject, NoBuffObject, NoEffectObject, UnavailableObject, equipedBeltGroup)
    BUTTONS(OnClickTile)
}

static bool CanUse(const TrainerTileData& row) { return !row.wrestler->Form->isJQVS() || row.wrestler->Form->CanBeAccessedByPlayer(); }

void TrainerTileController::Populate(const Ptr<TrainerTileData>& row, const Ptr<Material>& portraitMaterial)
{
    m_row = row;
    std::string buffs;
    for (int i = 0; i < std::min(row->list.Count(), 2); i++) buffs += (i ? "\n" : "") + row->list[size_t(i)]->Desc;
    Write(tBuff, buffs);
    Write(tSSName, row->wrestler->Form->Name());
    Write(tSSTitle, row->wrestler->Form->Title());

    for (const Ref<SceneObject>& part : {AvailableObject, NoBuffObject, NoEffectObject, UnavailableObject}) Switch(part, false);
    switch (row->state) {
    case State::Current:
    case State::Available:
    case State::Set:
    case State::InTrain:
    case State::SetInAnotherSlot:
        Switch(UnavailableObject, !CanUse(*row));
        Switch(AvailableObject, CanUse(*row));
        Write(availableValue, ZQXLocalization::Fill(LOC_AVAILABLE, row->wrestler->AvailableESSlot()));
        break;
    case State::NoEffect: Switch(NoEffectObject, true); break;
    case State::NoBuff: Switch(NoBuffObject, true); break;
    case State::Loot:
    case State::NotAvailable: break;
    }
    ShowPortrait(portraitMaterial);
    Switch(equipedBeltGroup, row->wrestler->HasBonusSlot());
    UpdateTileColorR45();
    const bool canPick = row->state != State::NoBuff;
    if (btnTile) btnTile->SetInteractable(canPick);
}

void TrainerTileController::ShowPortrait(const Ptr<Material>& material)
{
    if (!mTile && WrestlerTilePrefab && WrestlerTileRoot)
        mTile = Instantiate(WrestlerTilePrefab, WrestlerTileRoot)->GetComponent<WrestlerTileScript>();
    if (!mTile) return;
    const bool isNotOwned = m_row->state == State::NotAvailable || m_row->state == State::Loot;
    mTile->TileMode = !isNotOwned             ? WrestlerTileMode::TrainerSelect
                      : m_row->LootID.empty() ? WrestlerTileMode::TrainerPreview
                                              : WrestlerTileMode::GetInLoot;
    mTile->GachaIDToJump = isNotOwned ? m_row->LootID : "";
    mTile->Populate(m_row->wrestler);
    if (mTile->WrestlerPortrait && material) mTile->WrestlerPortrait->SetMaterial(material);
    mTile->SetActiveShardProgress(false);
    mTile->SetButtonInteractability(false); // the row itself is tapped
}

void TrainerTileController::UpdateTileColorR45()
{
    struct Look {
        Color color;
        std::optional<bool> inactive, loot; // none: as they are
    };
    const auto look = [this]() -> Look {
        switch (m_row->state) {
        case State::Current: return {colCurrent, true, false};
        case State::Loot: return {colGrayout, false, true};
        case State::SetInAnotherSlot: return {colInTraining, true, false};
        case State::NoBuff: return {colGrayout, true, {}};
        case State::NotAvailable: return {colGrayout, true, false};
        case State::NoEffect: return {colNoBuffEffect, false, false};
        default: break;
        }
        if (!CanUse(*m_row)) return {colNoBuffEffect, false, false};
        if (m_row->wrestler->AvailableESSlot() <= 0) return {colInTraining, false, false};
        return {Lerp(colAvailableMin, colAvailableMax, m_row->fEffectiveness), false, false};
    }();
    for (const Ref<Image>& image : Images)
        if (image) image->SetColor(look.color);
    if (look.inactive) Switch(InactiveOverlayObject, *look.inactive);
    if (look.loot) Switch(GetInLootOverlayObject, *look.loot);
    if (tSSTitle) tSSTitle->SetAlpha(m_row->state == State::Loot || m_row->state == State::NotAvailable ? 0.6f : 1);
}

Ref<SceneObject> TrainerTileController::GetButtonObject() const { return btnTile ? &btnTile->GetObject() : nullptr; }

void TrainerTileController::OnClickTile()
{
    if (!m_row) return;
    if (CanUse(*m_row)) return m_row->OnClick();
    SubscriptionOfferDetailController_r32::Open(m_row->wrestler->Form->JqvsSubsGroupID());
}
