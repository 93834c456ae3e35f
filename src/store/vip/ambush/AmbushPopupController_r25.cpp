#include "store/vip/ambush/AmbushPopupController_r25.h"

#include "analytics/LKAnalyticsTransaction.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "campaign/CampaignEvents.h"
#include "campaign/CampaignRequests.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEQuestInfoTileScript.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "engine/core/Random.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "net/Granted.h"
#include "net/ICMPMessageType.h"
#include "net/RequestBuilder.h"
#include "store/vip/VipUltil_R25.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(AmbushPopupController_r25)
{
    TEMPLATE("Prefabs/frontEnd_ambush_popup");
    FIELD(playerAmbushAmount).Size(kGrades);
    FIELD(ticketRequired).Size(kGrades);
    FIELD(ambushImage).Size(kGrades);
    FIELD(boxes).Size(kGrades);
    FIELD(playerAmbushTickets).Size(kGrades);
    FIELD(lootBoxTickets).Size(kGrades);
    FIELD(boxWords).Size(kGrades);
    FIELDS(activeSprite, inActiveSprite, doesnotEnoughTicketPopup, doesnotEnoughTicketContent, toolTipPoint, sfxButtonPress)
    BUTTONS(OnClickAutoClearTicket)
}

static std::string GetAmbushTitle()
{
    TopMenuTitleBarController::Instance()->ShowDifficulty(true, /*showStars=*/false, /*showStarTally=*/true);
    return ""; // the tour's stays
}
static const ScreenFacts s_facts("frontEnd_ambush_popup", {.title = &GetAmbushTitle});

static std::string TicketOf(int grade) { return "Autoclear_Ticket" + std::to_string(grade + 1); }
static int GradeOf(const std::string& ticketId) { return ticketId == TicketOf(0) ? 0 : ticketId == TicketOf(1) ? 1 : 2; }

// ---- The stack

void AmbushPopupController_r25::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onUseAmbush, &AmbushPopupController_r25::HandleOnUseAmbush);
}

Routine AmbushPopupController_r25::PushRoutine(Ptr<ScreenInfo> info)
{
    if (info) {
        questData = info->TryGet<Ptr<QuestData>>("Quest");
        gameDifficulty = info->TryGet<int>("GameDifficulty");
        ticketRequiredNum = {1, 1, 1};
        if (IsTicketed()) {
            chapter_id = info->TryGet<std::string>("chapter_id");
            quest_id = info->TryGet<std::string>("quest_id");
            unique_id = info->TryGet<std::string>("unique_id");
            const Ptr<Chapter_R46> chapter = PVEUtils_R46::GetChapterById(chapter_id, gameDifficulty);
            const List<int> required = chapter ? chapter->AutoClearRequired : List<int>();
            std::copy_n(required.begin(), std::min(required.size(), ticketRequiredNum.size()), ticketRequiredNum.begin());
        }
        Populate();
    }
    co_await UIScreen::PushRoutine(info);
}

void AmbushPopupController_r25::Back()
{
    UIScreen::Back();
    if (TopMenuTitleBarController::HasInstance()) TopMenuTitleBarController::Instance()->isClickOnAmbushButton = false;
}

bool AmbushPopupController_r25::IsTicketed() const
{
    return questData && questData->Chapter() && questData->Chapter()->IsTicketedEventR46();
}

// ---- What it shows

void AmbushPopupController_r25::Populate()
{
    static constexpr const char* BOXES_ICON_NAME[] = {
        "UI/Vip/UI_Vip_Ambush_Reward_Tier_1", "UI/Vip/UI_Vip_Ambush_Reward_Tier_2", "UI/Vip/UI_Vip_Ambush_Reward_Tier_3"};
    const auto owned = PlayerInfoScript::Resources().GetAutoClearTicketsAmount();
    autoClearTickets.clear();
    Switch(doesnotEnoughTicketPopup, false);
    for (size_t i = 0; i < size_t(kGrades); ++i) {
        const Ptr<CurrencyData> ticket = CurrencyDataManager::Instance().GetData(TicketOf(int(i)));
        autoClearTickets.Add(ticket);
        if (ticket)
            for (const Ref<Image>& icon : {playerAmbushTickets[i], lootBoxTickets[i]})
                VipUltil_R25::LoadImageFromODL(ticket->IconTexture, icon);
        // The server's books pay the same for each kind, and no boxes.
        VipUltil_R25::LoadImageFromODL(IsTicketed() && ticket ? ticket->IconTexture : BOXES_ICON_NAME[i], boxes[i]);
        Switch(boxWords[i], !IsTicketed());
        Write(playerAmbushAmount[i], Grouped(owned[i]));
        Write(ticketRequired[i], Grouped(ticketRequiredNum[i]));
        ambushImage[i]->SetSprite(owned[i] >= ticketRequiredNum[i] ? activeSprite : inActiveSprite);
    }
}

int AmbushPopupController_r25::RequiredOf(const std::string& ticketId) const { return ticketRequiredNum[size_t(GradeOf(ticketId))]; }

void AmbushPopupController_r25::ShowNotEnoughTicket(const std::string& ticketId)
{
    const bool shows = !doesnotEnoughTicketPopup->IsActiveItself();
    Switch(doesnotEnoughTicketPopup, shows);
    if (!shows) return;
    const size_t grade = size_t(GradeOf(ticketId));
    const Vector3 point = toolTipPoint->GetPosition();
    toolTipPoint->SetPosition({ambushImage[grade]->GetTransform().GetPosition().x, point.y, point.z}); // at the ticket
    const Ptr<CurrencyData>& ticket = autoClearTickets[grade];
    Write(doesnotEnoughTicketContent,
        ZQXLocalization::Fill("!!AUTOCLEAR_RAID_NOTENOUGHTICKET_TOOLTIP", ticket ? ticket->CurrencyName() : std::string()));
}

// ---- The use

bool AmbushPopupController_r25::ShouldShowAutoClearConfirmPopup()
{
    return Preferences::GetText(GameConstants::DisableAutoClearWarningR46) != "True";
}
void AmbushPopupController_r25::ToggleDisableWarningAutoClearTicketR46(bool on)
{
    Preferences::SetText(GameConstants::DisableAutoClearWarningR46, on ? "True" : "False");
}

void AmbushPopupController_r25::OnClickAutoClearTicket(std::string ticketId)
{
    autoClearTicketChosen = ticketId;
    PlaySound(sfxButtonPress);
    if (!questData || !questData->Chapter()) return;
    if (PlayerInfoScript::Resources().GetCurrencyAmount(ticketId) < RequiredOf(ticketId)) return ShowNotEnoughTicket(ticketId);

    desc = questData->Chapter()->LimitedTimeChapter() ? "Limited Time Quest" : "PvE";
    if (IsTicketed()) {
        if (!ShouldShowAutoClearConfirmPopup()) return OnClickContinue();
        return SimplePopupController::Instance()->ShowWarning(ZQXLocalization::Get("!!R46_AUTO_CLEAR_TICKET_POPUP_TITLE"),
            ZQXLocalization::Get("!!R46_AUTO_CLEAR_TICKET_POPUP_DESCRIPTION"), Bind(this, &AmbushPopupController_r25::OnClickContinue),
            Bind(this, &AmbushPopupController_r25::OnClickCancel), &ToggleDisableWarningAutoClearTicketR46,
            ZQXLocalization::Get("!!FACTION_MISSION_CLAIMREWARD_CONTINUE"), ZQXLocalization::Get("!!BUTTON_CANCEL"));
    }
    TrackUse(1);
    Multiplayer::ExecuteWithBlocking(
        Multiplayer::UseAmbush(ticketId, std::string(questData->Chapter()->ID), gameDifficulty, std::string(questData->ID),
            Bind(this, [](AmbushPopupController_r25& self, bool success, const Value&) { self.OnRefused(success); })));
}

void AmbushPopupController_r25::OnClickContinue()
{
    TrackUse(RequiredOf(autoClearTicketChosen));
    Multiplayer::ExecuteWithBlocking(Multiplayer::AutoClearR46(unique_id, gameDifficulty, chapter_id, quest_id, autoClearTicketChosen));
}

void AmbushPopupController_r25::TrackUse(int quantity) const
{
    const int64_t owned = PlayerInfoScript::Resources().GetCurrencyAmount(autoClearTicketChosen);
    LKAnalyticsManager::TrackItemTransaction(
        autoClearTicketChosen, quantity, owned - quantity, std::string(questData->ID), LKAnalyticsTransaction::Make("use", desc));
}

void AmbushPopupController_r25::OnRefused(bool)
{
    const int code = ICMultiplayer::CodeOf(ICMPMessageType::USE_AMBUSH);
    if (code >= 0) return;
    Back();
    TellRefusal(code);
}

// ---- What it has brought

void AmbushPopupController_r25::HidePVEQuestInfo()
{
    UIScreen::Back(); // the title bar waits for the rewards
    if (const Ref<PVEQuestInfoTileScript> panel = FindOnStack<PVEQuestInfoTileScript>()) PlayTween(panel->HideTween);
}

void AmbushPopupController_r25::HandleOnUseAmbush(bool success, const List<Ptr<RewardEntry>>& rewards)
{
    HidePVEQuestInfo();
    if (!success) return;
    const List<Ptr<WrestlerItem>> best = PlayerInfoScript::Resources().GetNumberStrongestSuperStars(3);
    const QuestData::Loadouts foes = questData->SetLoadouts();
    const Ptr<WrestlerItem> foe = foes.empty() || !foes[0] ? nullptr : PVEPrepScreenController::BuildOpponentWrestler(*foes[0], 1);
    const auto nameOf = [](const Ptr<WrestlerItem>& superstar) { return superstar ? superstar->Form->Name() : std::string(); };
    UIManager::Instance()->QueuePush("frontEnd_ambush_reward_popup_r25",
        New<ScreenInfo>(ScreenInfo{{"playerSS", nameOf(best.empty() ? nullptr : best[size_t(Random::Below(best.Count()))])},
            {"opponentSS", nameOf(foe)}, {"autoClearTicket", autoClearTicketChosen}, {"rewards", rewards}}));
}
