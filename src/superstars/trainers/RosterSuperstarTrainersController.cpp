#include "superstars/trainers/RosterSuperstarTrainersController.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BuffData.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "factions/members/AllianceManager.h"
#include "social/FactionChatChannel.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/mentors/MentorCollectionController_R49.h"
#include "superstars/mentors/RosterSuperstarMentorTileController.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/trainers/EntouragePreview.h"
#include "superstars/trainers/RosterSuperstarTrainerTileController.h"
#include "ui/popups/Tell.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"

DESCRIBE(RosterSuperstarTrainersController)
{
    TEMPLATE("Prefabs/frontEnd_ss_trainers");
    FIELDS(preview, trainerTileGroup)
    OPTIONAL_FIELDS(mentorTileGroup, mentorTilePrefab, btnShare)
    BUTTONS(OnClickShareBuilds, OnClickTrainersInfo, OnclickCollection)
}

Ref<RosterSuperstarHubController> RosterSuperstarTrainersController::Hub()
{
    return UIManager::Instance()->TryGetScreen<RosterSuperstarHubController>();
}

// ---- Showing a superstar

void RosterSuperstarTrainersController::Populate(Ptr<ScreenInfo> info)
{
    if (const Ref<RosterSuperstarHubController> hub = Hub()) hub->PopulateTrainerBoostInfo();
    const Ptr<WrestlerItem> shown = info ? info->TryGet<Ptr<WrestlerItem>>(INFO_WRESTLER) : nullptr;
    if (!shown || shown == wrestler) return; // who has been picked stays
    wrestler = shown;
    ShowEntourage();
}

void RosterSuperstarTrainersController::ShowEntourage()
{
    if (!wrestler) return;
    MakeTiles();
    preview->Show(wrestler, GetSetTrainers(), GetSetTrainers(), this);
    UpdateShareButton();
}

void RosterSuperstarTrainersController::MakeTiles()
{
    Empty(trainerTileGroup);
    Empty(mentorTileGroup);
    trainerTiles.clear();
    mentorTitleController = nullptr;
    const Ptr<SSGroupData> group = wrestler->Form->SSGroup();
    const Ref<SceneObject> tile = UITemplates::GetPrefab("frontEnd_ss_entourage_tile");
    for (int place = 0; group && place < group->TrainerSlotsMax(); ++place) {
        const SSGroupData::Entourage& slot = group->Entourages()[place];
        if (slot.EntourageType == EntourageKind::Mentor) {
            if (!mentorTileGroup || !mentorTilePrefab || mentorTitleController) continue;
            mentorTitleController = Instantiate(mentorTilePrefab, mentorTileGroup)->GetComponent<RosterSuperstarMentorTileController>();
            mentorTitleController->GetObject().SetActive(true);
            mentorTitleController->Populate(this);
        } else if (tile) {
            const auto made = Instantiate(tile, trainerTileGroup)->GetComponent<RosterSuperstarTrainerTileController>();
            trainerTiles.Add(made);
            made->Populate(this, place, slot.EntourageType);
        }
    }
}

void RosterSuperstarTrainersController::OnIntroFinished()
{
    if (const Ref<RosterSuperstarHubController> hub = Hub()) hub->Handle3DModelVisibility();
}

// ---- Who stands there, and who shall

List<Ptr<WrestlerItem>> RosterSuperstarTrainersController::GetSetTrainers() const
{
    List<Ptr<WrestlerItem>> team;
    for (const Ptr<Trainer>& trainer : wrestler->Trainers)
        if (const Ptr<WrestlerItem> member = trainer ? trainer->wrestler() : nullptr) team.Add(member);
    return team;
}
List<Ptr<WrestlerItem>> RosterSuperstarTrainersController::GetSelectedTrainers() const
{
    List<Ptr<WrestlerItem>> team;
    for (const Ref<RosterSuperstarTrainerTileController>& tile : trainerTiles)
        if (tile->selectedTrainer()) team.Add(tile->selectedTrainer());
    const Ptr<Trainer> mentor = wrestler->GetMentor(); // is chosen on a page of his own
    if (const Ptr<WrestlerItem> member = mentor ? mentor->wrestler() : nullptr) team.Add(member);
    return team;
}
bool RosterSuperstarTrainersController::AnyTrainerUnset() const
{
    return !mPassTrainerTileUnsetCheck && trainerTiles.Any([](const auto& tile) { return tile->IsUnset(); });
}

void RosterSuperstarTrainersController::OnTrainerSelect(RosterSuperstarTrainerTileController& changed)
{
    for (const Ref<RosterSuperstarTrainerTileController>& tile : trainerTiles)
        if (tile.get() != &changed) tile->PreventDuplicateTrainer(changed);
    preview->Show(wrestler, GetSetTrainers(), GetSelectedTrainers(), this);
}

void RosterSuperstarTrainersController::OnTrainerSet()
{
    preview->Show(wrestler, GetSetTrainers(), GetSelectedTrainers(), this);
    if (const Ref<RosterSuperstarHubController> hub = Hub()) hub->PopulateTrainerBoostInfo();
    PlayerInfoScript::Player().TrainerBuildShared = 0; // another build is news
    UpdateShareButton();
}

void RosterSuperstarTrainersController::UpdateMentorTitle()
{
    if (mentorTitleController) mentorTitleController->Populate(this);
}
void RosterSuperstarTrainersController::OnclickCollection()
{
    MentorCollectionController_R49::ShowMentorCollection(Bind(this, &RosterSuperstarTrainersController::UpdateMentorTitle));
}

void RosterSuperstarTrainersController::OnClickTrainersInfo()
{
    if (const Ref<RosterSuperstarHubController> hub = Hub()) hub->ShowBoostInfo();
    for (const Ref<RosterSuperstarTrainerTileController>& tile : trainerTiles) tile->ShowBoostToolTip();
}
void RosterSuperstarTrainersController::OnHideTrainersInfo()
{
    for (const Ref<RosterSuperstarTrainerTileController>& tile : trainerTiles) tile->HideBoostToolTip();
}

// ---- Sharing the build with the faction

void RosterSuperstarTrainersController::UpdateShareButton()
{
    if (!btnShare || !wrestler) return;
    const int64_t pause = int64_t(MiscParams::Instance().TrainerBuildShareBlockMin) * 60;
    const bool isTooSoon = TFUtils::ServerTimeUtc().ToUnix() - PlayerInfoScript::Player().TrainerBuildShared < pause;
    btnShare->SetInteractable(!isTooSoon && wrestler->GetTrainerCount() > 0);
    refreshShareCo.Stop();
    if (isTooSoon) refreshShareCo = StartRoutine(AllowSharingAgain());
}
Routine RosterSuperstarTrainersController::AllowSharingAgain()
{
    const int64_t end = PlayerInfoScript::Player().TrainerBuildShared + int64_t(MiscParams::Instance().TrainerBuildShareBlockMin) * 60;
    co_await Seconds(double(std::max<int64_t>(end - TFUtils::ServerTimeUtc().ToUnix(), 0) + 1));
    UpdateShareButton();
}

void RosterSuperstarTrainersController::OnClickShareBuilds()
{
    if (!AllianceManager::IsInFaction()) return Toast("!!TRAINERS_SHARE_REQUIREMENT");
    const Ptr<FactionChatChannel> chat = FactionChatChannel::Find();
    if (!chat || GetSetTrainers().empty()) return;
    std::string build;
    for (const Ptr<WrestlerItem>& trainer : GetSetTrainers())
        build += WrestlerMappingSTLDataManager::Instance().GetLongKey(trainer->Form->ID) + ":" + std::to_string(trainer->Talent()) + ",";
    chat->ShareTrainers(WrestlerMappingSTLDataManager::Instance().GetLongKey(wrestler->Form->ID), build);
    PlayerInfoScript::Player().TrainerBuildShared = TFUtils::ServerTimeUtc().ToUnix();
    ToastController::ShowInformationalToast(ZQXLocalization::FillTag("!!TRAINER_COMBINATION_SHARED", "<SS_Name>", wrestler->Form->Name()));
    UpdateShareButton();
}

// ---- For tutorials

Ref<SceneObject> RosterSuperstarTrainersController::GetTrainerSlotObject(int index) const
{
    return index >= 0 && index < trainerTiles.Count() ? trainerTiles[index]->GetEmptySlotButtonObject() : nullptr;
}
Ref<SceneObject> RosterSuperstarTrainersController::GetTrainerSetObject(int index) const
{
    return index >= 0 && index < trainerTiles.Count() ? trainerTiles[index]->GetSetButtonObject() : nullptr;
}
List<Ref<SceneObject>> RosterSuperstarTrainersController::GetBuffedObject() const
{
    List<Ref<SceneObject>> figures;
    for (const Ptr<BuffData>& buff : EntouragePreview::BuffsOf(GetSelectedTrainers())) {
        if (buff->Effect != BuffEffectType::GemDamage) continue;
        const GemStats& gems = buff->Type == BuffType::Buff ? preview->offenseGems : preview->defenseGems;
        if (const Ref<SceneObject> figure = gems.GetStatObject(buff->Gem)) figures.Add(figure);
    }
    if (figures.empty()) figures.Add(preview->defenseGems.GetStatObject(GemType::Red));
    return figures;
}
