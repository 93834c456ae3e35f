#include "factions/members/FactionEditController.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "data/ProfanityFilterData.h"
#include "engine/core/Promise.h"
#include "engine/core/Task.h"
#include "engine/core/Text.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Text.h"
#include "events/league/PlayerLeagueData.h"
#include "events/missions/GameAchievementData.h"
#include "factions/boss/lobby/FBLobbySocketManager.h"
#include "factions/FactionEvents.h"
#include "factions/FactionReports.h"
#include "factions/feud/FeudSocketManager.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceLogoData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceProcessResult.h"
#include "factions/members/FactionName.h"
#include "factions/members/FactionPermissionData.h"
#include "factions/members/FactionRequests.h"
#include "factions/members/FactionRoads.h"
#include "net/RequestBuilder.h"
#include "social/ChatChannelManager.h"
#include "social/ChatWriter.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

static constexpr const char* kNoMessage = " "; // how the server keeps an empty message of the day

static std::string Localized(std::string_view key) { return ZQXLocalization::Get(key); }

static std::string GetBarTitle()
{
    return Localized(AllianceManager::IsInFaction() ? "!!NAV_TITLE_ALLIANCE_EDIT" : "!!NAV_TITLE_ALLIANCE_CREATE");
}
static const ScreenFacts s_facts("frontEnd_allianceCreate", {.title = &GetBarTitle});

DESCRIBE(FactionEditController)
{
    TEMPLATE("Prefabs/frontEnd_allianceCreate");
    FIELDS(logoImage, nameInput, motdInput, recruitingInput, nameValidation, createCost, createButton, confirmButton)
    FIELDS(statusTitle, statusSubtitle, prevStatusButton, nextStatusButton, leagueValue)
    OPTIONAL_FIELDS(title, motdCount, recruitingCount, statusBackground, listSprBG, LeagueReqValue, leagueIcon, leagueIconSprite)
    BUTTONS(OnClickLowerLeague, OnClickHigherLeague, OnClickPrevRecruitmentStatus, OnClickNextRecruitmentStatus)
    BUTTONS(OnClickLogo, OnClickCreate, OnClickConfirm)
}

// ---- Statuses

static constexpr FactionEditController::RecruitmentStatus kStatuses[] = {
    {"!!FACTION_RECRUITMENT_OPEN", "!!FACTION_RECRUITMENT_OPEN_DESC", AllianceData::FACTION_TYPE_ID_OPEN},
    {"!!FACTION_RECRUITMENT_CLOSED", "!!FACTION_RECRUITMENT_CLOSED_DESC", AllianceData::FACTION_TYPE_ID_CLOSED},
    {"!!FACTION_RECRUITMENT_REQUEST_ONLY", "!!FACTION_RECRUITMENT_REQUEST_ONLY_DESC", AllianceData::FACTION_TYPE_ID_REQUEST},
};

static int FindStatus(std::string_view serverParam) // -1 for an unknown one
{
    for (int i = 0; i < int(std::size(kStatuses)); ++i)
        if (kStatuses[i].serverParam == serverParam) return i;
    return -1;
}
const FactionEditController::RecruitmentStatus& FactionEditController::GetRecruitmentStatus(std::string_view serverParam)
{
    return kStatuses[std::max(FindStatus(serverParam), 0)];
}

void FactionEditController::SetStatus(int index)
{
    currRecruitmentStatusIndex = index;
    Write(statusTitle, Localized(kStatuses[index].title));
    Write(statusSubtitle, Localized(kStatuses[index].subtitle));
    if (statusBackground && index < listSprBG.Count()) statusBackground->SetSprite(listSprBG[size_t(index)]);
}
void FactionEditController::StepStatus(int step)
{
    constexpr int kCount = int(std::size(kStatuses));
    SetStatus((currRecruitmentStatusIndex + step + kCount) % kCount);
}

// ---- What the screen shows

void FactionEditController::Setup()
{
    Write(createCost, ZQXLocalization::GetFormattedNumber(MiscParams::Instance().AllianceCreateCost));
    for (const Ref<InputField>& field : {nameInput, motdInput, recruitingInput}) field->AddFilter(this);
    nameInput->changed += Bind(this, &FactionEditController::OnNameChanged);
    for (const auto& [field, label] : {std::pair(motdInput, motdCount), std::pair(recruitingInput, recruitingCount)}) {
        field->SetLimit(maxMessageCharCount);
        field->changed += Bind(this, [label](FactionEditController& self, const std::string& text) { self.ShowCount(label, text); });
    }
    ICMultiplayerEvent::onProcessPlayerAlliance += Bind(this, &FactionEditController::OnProcessPlayerAlliance);
}
void FactionEditController::OnDestroyed()
{
    ICMultiplayerEvent::onProcessPlayerAlliance -= Bind(this, &FactionEditController::OnProcessPlayerAlliance);
}

Routine FactionEditController::PushRoutine(Ptr<ScreenInfo> info)
{
    const bool isNew = !AllianceManager::IsInFaction();
    if (isNew) FillForNew();
    else FillFrom(*AllianceManager::Instance()->PlayerAlliance);
    ShowMode(isNew);
    ShowLeague();
    ShowCount(motdCount, motdInput->GetText());
    ShowCount(recruitingCount, recruitingInput->GetText());
    co_await UIScreen::PushRoutine(info);
}

void FactionEditController::FillForNew()
{
    for (const Ref<InputField>& field : {nameInput, motdInput, recruitingInput}) field->SetText("");
    OnNameChanged("");
    leagueReq = 1;
    const List<Ptr<AllianceLogoData>>& logos = AllianceLogoDataManager::Instance().GetDatabase();
    SetLogo(logos.empty() ? nullptr : logos.front());
    SetStatus(0);
}

void FactionEditController::FillFrom(const AllianceData& faction)
{
    nameInput->SetText(faction.Name);
    motdInput->SetText(faction.Headline == kNoMessage ? "" : faction.Headline);
    recruitingInput->SetText(faction.Description);
    leagueReq = faction.leagueReq;
    SetLogo(AllianceLogoDataManager::Instance().GetAllianceLogoData(faction.Symbol));
    if (const int status = FindStatus(faction.RecruitmentStatus); status >= 0) SetStatus(status);
}

void FactionEditController::ShowMode(bool isNew)
{
    const auto role = isNew ? nullptr : FactionPermissionsDataManager::GetMemberPermissions(AllianceManager::Instance()->GetSelf());
    const bool mayWrite = isNew || (role && role->EditFactionDetails), mayOpen = isNew || (role && role->EditFactionStatus);
    nameInput->SetInteractable(isNew);
    for (const Ref<InputField>& field : {motdInput, recruitingInput}) field->SetInteractable(mayWrite);
    for (const Ref<Button>& button : {prevStatusButton, nextStatusButton}) button->SetInteractable(mayOpen);
    Switch(nameValidation, isNew);
    Switch(createButton, isNew);
    Switch(confirmButton, !isNew);
    Write(title, Localized(isNew ? "!!ALLIANCE_CREATEFACTION" : "!!FACTION_EDIT_TITLE"));
}

void FactionEditController::SetLogo(const Ptr<AllianceLogoData>& logo)
{
    logoData = logo;
    logoImage->SetSprite(AllianceLogoDataManager::GetSprite(logo));
}
void FactionEditController::OnClickLogo()
{
    const Callback<const Ptr<AllianceLogoData>&> choose = Bind(this, &FactionEditController::SetLogo);
    UIManager::Instance()->QueuePush(
        "frontEnd_allianceChooseLogo", New<ScreenInfo>(ScreenInfo{{"logoData", logoData}, {"chooseLogoCallback", choose}}));
}

void FactionEditController::SetLeagueRequirement(int delta)
{
    leagueReq = std::clamp(leagueReq + delta, 1, std::max(PlayerLeagueDataManager::Instance().MaxLeagueLevel(), 1));
    ShowLeague();
}
void FactionEditController::ShowLeague()
{
    constexpr int kHighLeague = 8;
    Write(LeagueReqValue, ZQXLocalization::Fill("!!R42_FACTION_LEAGUE_REQUIRE", leagueReq));
    Write(leagueValue, Grouped(leagueReq));
    const size_t icon = leagueReq >= kHighLeague ? 1 : 0;
    if (leagueIcon && icon < leagueIconSprite.size()) leagueIcon->SetSprite(leagueIconSprite[icon]);
}

// ---- What is typed

char16_t FactionEditController::FilterCharacter(const std::string&, int, char16_t added)
{
    const bool isHalfOfPair = added >= 0xD800 && added <= 0xDFFF; // of an emoji, mostly
    return isHalfOfPair || added == '\n' ? 0 : added;
}

void FactionEditController::OnNameChanged(const std::string& name)
{
    bool isGood = true;
    std::string lines;
    for (const FactionName::Rule& rule : FactionName::Rules()) {
        const bool isMet = !name.empty() && rule.isMet(name);
        isGood &= isMet;
        lines += (isMet ? "<color=@mint>" : "<color=@soft>") + Localized(rule.description) + "</color>\n";
    }
    Write(nameValidation, Trim(lines));
    createButton->SetInteractable(isGood);
}

void FactionEditController::ShowCount(const Ref<Text>& label, const std::string& text)
{
    const int length = TextLength(text);
    const std::string count = "(" + std::to_string(length) + "/" + std::to_string(maxMessageCharCount) + ")";
    Write(label, length >= maxMessageCharCount ? "<color=red>" + count + "</color>" : count);
}

// ---- Founding

bool FactionEditController::IsRude(const Ref<InputField>& field, const char* complaint)
{
    if (!ProfanityFilterDataManager::Instance().ContainsProfanity(field->GetText())) return false;
    SimplePopupController::Instance()->ShowMessage(Localized("!!CREATE_ALLIANCE_FAILED_TITLE"), Localized(complaint), true);
    return true;
}

void FactionEditController::OnClickCreate()
{
    const std::string name(Trim(nameInput->GetText()));
    nameInput->SetText(name);
    if (IsRude(motdInput, "!!CREATE_ALLIANCE_FAILED_PROFANITY_MOTD")) return;
    if (IsRude(recruitingInput, "!!CREATE_ALLIANCE_FAILED_PROFANITY_RECRUIT_MSG")) return;
    if (PlayerInfoScript::Resources().SoftCurrency() < MiscParams::Instance().AllianceCreateCost)
        return SimplePopupController::Instance()->ShowNotEnoughSoftCurrency();
    const std::string& message = motdInput->GetText();
    const auto connect = [](bool, const Value&) {
        if (FBLobbySocketManager::HasInstance()) FBLobbySocketManager::Instance()->Init();
        if (FeudSocketManager::HasInstance()) FeudSocketManager::Instance()->Init();
    };
    Multiplayer::ExecuteWithBlocking(Multiplayer::CreateAlliance(name, name, recruitingInput->GetText(),
        message.empty() ? kNoMessage : message, logoData ? logoData->Name : "", "language",
        std::string(kStatuses[currRecruitmentStatusIndex].serverParam), "00000000", leagueReq, connect));
}

void FactionEditController::OnProcessPlayerAlliance(AllianceProcessResult result)
{
    if (result == AllianceProcessResult::SuccessCreate) {
        LKAnalyticsManager::TrackAllianceDataV2("Create");
        PlayerInfoScript::Instance()->SaveWP();
        GameAchievementDataDataManager::Instance().SetAchievement(AchievementConditionType::Join_Alliance, 1);
        FactionRoads::OpenHome();
    } else if (result == AllianceProcessResult::ErrorCreateAlreadyExists) {
        SimplePopupController::Instance()->ShowMessage(
            Localized("!!CREATE_ALLIANCE_ALREADY_EXISTS_TITLE"), Localized("!!CREATE_ALLIANCE_FAILED_ALREADY_EXISTS"), true);
    }
}

// ---- Changing

void FactionEditController::OnClickConfirm()
{
    if (!m_saving) m_saving = StartRoutine(SaveChanges());
}

// Whether the server took it.
Task<bool> FactionEditController::Save(Change change, std::string value, std::string report)
{
    const Promise<bool> answer;
    const Ptr<TFServerOp> request = change(
        AllianceManager::Instance()->PlayerAlliance->ID, value, [answer](bool succeeded, const Value&) { answer.Resolve(succeeded); });
    Multiplayer::ExecuteWithBlocking(request->AlsoIfLost());
    const bool succeeded = co_await answer;
    if (succeeded) LKAnalyticsManager::TrackAllianceAttributeDataV2(report);
    else m_isRefused = true;
    co_return succeeded;
}

static std::string Polite(const std::string& text)
{
    return std::string(Trim(ProfanityFilterDataManager::Instance().ReplaceProfanity(text)));
}

static void Announce(const std::string& message, const std::string& faction)
{
    const Ref<ChatChannelManager>& channels = ChatChannelManager::Instance();
    const Ptr<ChatChannel> chat = channels ? channels->GetChannel(ChatChannelType::FACTION) : nullptr;
    if (!chat) return;
    const auto entry = ChatWriter::MakeEntry(message);
    entry->Type = ChatEntryInfo::EType::MOTD;
    entry->Polarity = ChatEntryInfo::PolarityType::Positive;
    entry->TargetAlliance = faction;
    ChatWriter::Publish(*chat, *entry, faction);
    PlayerInfoScript::Player().isShowMessageOfTheDay = false; // he knows it
}

// One after the other: each waits for its answer.
Routine FactionEditController::SaveChanges()
{
    const Ptr<AllianceData> faction = AllianceManager::Instance()->PlayerAlliance;
    if (logoData && logoData != AllianceLogoDataManager::Instance().GetAllianceLogoData(faction->Symbol))
        co_await Save(Multiplayer::SetAllianceSymbol, logoData->Name, "edit_faction_logo");
    if (motdInput->GetText() != faction->Headline) {
        std::string message = Polite(motdInput->GetText());
        if (message.empty()) message = kNoMessage;
        if (co_await Save(Multiplayer::SetAllianceHeadline, message, "edit_day_message") && message != kNoMessage)
            Announce(message, faction->Name);
    }
    if (recruitingInput->GetText() != faction->Description)
        co_await Save(Multiplayer::SetAllianceDescription, Polite(recruitingInput->GetText()), "edit_recruiting_message");
    const std::string status(kStatuses[currRecruitmentStatusIndex].serverParam);
    if (status != faction->RecruitmentStatus && co_await Save(Multiplayer::SetAllianceStatus, status, "edit_joiner_policy"))
        AllianceManager::Instance()->PlayerAlliance->RecruitmentStatus = status;
    const auto setLeague = [](const std::string&, const std::string& league, MessageCallback done) {
        return Multiplayer::SetAllianceLeagueRequire(std::stoi(league), std::move(done));
    };
    if (leagueReq != faction->leagueReq && co_await Save(setLeague, std::to_string(leagueReq), "edit_league_requirement")) {
        AllianceManager::Instance()->PlayerAlliance->leagueReq = leagueReq;
        ICMultiplayerEvent::onProcessUpdateAllianceData();
    }
    if (std::exchange(m_isRefused, false)) Toast("!!ALLIANCE_MOTD_DENY_TITLE");
    CloseScreen();
}
