// What the servers tell of superstars whom a faction heals.
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/StackCountManager.h"
#include "core/TFUtils.h"
#include "core/ToLimited.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/ui/Text.h"
#include "factions/chat/HealHelp.h"
#include "factions/home/FactionHomeController_r47.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"
#include "social/FactionChatChannel.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/popups/ToastController.h"

static LKPlayerData& Player() { return PlayerInfoScript::Player(); }

static std::string ShortId(const Value& record)
{
    return WrestlerMappingLTSDataManager::Instance().GetShortKey(TFUtils::LoadString(record, "wrestlerId", ""));
}

// Of what was said while the player was away he hears elsewhere.
static bool IsNews(const Value& time)
{
    constexpr int64_t kSeconds = 5;
    int64_t said = 0;
    if (time.IsText()) TryParseNumber(time.Text(), said);
    else if (time.IsNumber()) said = ToLimited(time);
    return TFUtils::ServerTimeUtc().ToUnix() - said < kSeconds;
}

template <class Record>
static Ptr<Record> Read(const Value& record)
{
    const auto entry = New<Record>();
    entry->Deserialize(record);
    return entry;
}

// The value behind the present one, or none.
static Value Next(MessageCursor& data) { return data.MoveNext() ? data.Current() : Value(); }

// ---- The chat

static void ProcessHealRequest(ICMPMessageType type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) != 0) return ICMultiplayer::ReportRefusal(type, data);
    const auto call = Read<AllianceHelpChat>(data.Current());
    const Value time = Next(data);
    const Ref<StackCountManager>& counts = StackCountManager::Instance();
    if (!call->isUser && IsNews(time) && !FindOnStack<FactionHomeController_r47>() && counts)
        counts->Increment(StackCountType::Stack_Faction, 1);
    const Ptr<FactionChatChannel> chat = FactionChatChannel::Find();
    if (chat && WrestlerDataManager::Instance().GetData(call->WrestlerId)) chat->AddAllianceHelp(call);
}

// The message came through a chat, where anybody may write: nothing else of the superstar changes.
static Value HealthOf(const Value& superstar)
{
    const Value health = ValueMap();
    for (const char* key : {"ID", "CurrentHP", "HPUpdatedTime", "HPInjuredTime"})
        if (const Value* value = superstar.Find(key)) health.Set(key, *value);
    return health;
}

// Who has helped, and once more when the last one has.
static void TellOfHelp(const AllianceHelpUpdate& help)
{
    const Ptr<WrestlerData> superstar = WrestlerDataManager::Instance().GetData(help.WrestlerId);
    const Ref<AllianceManager>& factions = AllianceManager::Instance();
    const Ptr<AllianceUserData> helper = factions ? factions->GetAllianceUserData(help.helperPlayerId) : nullptr;
    if (!superstar || !helper) return;
    Toast("!!FACTION_RECEIVED_HEAL", Text::Literal(helper->Name), superstar->Name());
    if (help.ProgressCurrent == help.ProgressMax) Toast("!!FACTION_SS_FULL_HEAL", superstar->Name());
}

static void ProcessAcceptHeal(ICMPMessageType type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) != 0) return ICMultiplayer::ReportRefusal(type, data);
    const auto help = Read<AllianceHelpUpdate>(data.Current());
    const Value healed = Next(data), time = Next(data);
    if (help->isUser) {
        if (IsNews(time)) TellOfHelp(*help);
        // The chat tells of older helps once more when it opens.
        LKPlayerData::HealRequestedData* asked = Player().HealRequestedSSData.Find(help->WrestlerId);
        if (asked && help->TimeOfSubmission.ToUnix() >= asked->timeSubmission.ToUnix()) {
            asked->progressMax = help->ProgressMax;
            asked->progressCurrent = std::max(asked->progressCurrent, help->ProgressCurrent);
        }
    }
    if (const Ptr<FactionChatChannel> chat = FactionChatChannel::Find()) chat->AddAllianceUpdate(help);
    if (!help->isUser || !healed.IsMap() || healed.size() == 0) return;
    const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().GetWrestler(TFUtils::LoadString(healed, "ID", ""));
    // An old call says nothing about a new injury.
    if (superstar && superstar->HPInjuredTime != 0 && help->TimeOfSubmission.ToUnix() >= int64_t(superstar->HPInjuredTime))
        PlayerInfoScript::Resources().ProcessUpdateWrestler(HealthOf(healed));
}

static void ProcessRemoveHeal(ICMPMessageType type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) != 0) return ICMultiplayer::ReportRefusal(type, data);
    const auto removal = Read<AllianceHelpRemove>(data.Current());
    if (removal->isUser) Player().HealRequestedSSData.Remove(removal->WrestlerId);
    if (const Ptr<FactionChatChannel> chat = FactionChatChannel::Find()) chat->AddAllianceHelpRemove(removal);
}

// ---- The player's own calls

void HealHelp::TakeCalls(const Value& list, Known known)
{
    List<std::string> asked;
    Map<std::string, LKPlayerData::HealRequestedData> calls;
    if (known == Known::Stays) calls = Player().HealRequestedSSData;
    for (const Value& record : list.IsList() ? list.List() : ValueList()) {
        if (!record.IsMap() || !record.Contains("wrestlerId")) continue;
        const std::string id = ShortId(record);
        asked.Add(id);
        if (calls.Contains(id)) continue;
        calls.Set(id, {.progressMax = TFUtils::LoadInt(record, "progressMax", 0),
                          .progressCurrent = TFUtils::LoadInt(record, "progressCurrent", 0),
                          .timeSubmission = DateTime::FromUnix(TFUtils::LoadInt(record, "timeSubmission", 0)),
                          .timeExpire = DateTime::FromUnix(TFUtils::LoadInt(record, "timeExpire", 0))});
    }
    Player().HealRequestedSS = asked;
    Player().HealRequestedSSData = calls;
}

static void ProcessGetHealRequestData(MessageCursor data)
{
    HealHelp::TakeCalls(data.Current(), HealHelp::Known::IsReadAnew);
    Player().UpdateHealRequest();
}

static void ProcessGetPipCount(MessageCursor data)
{
    const Value counts = data.Current();
    const bool isList = counts.IsList() && counts.size() >= 3;
    Player().PIPCount = isList ? counts[0].To<int>() : counts.To<int>();
    Player().PIPCountMax = isList ? counts[1].To<int>() : 5;
    Player().PIPCountRate = isList ? counts[2].To<int>() : 240;
}

static void ProcessHealRequestSent(ICMPMessageType type, MessageCursor)
{
    const int code = ICMultiplayer::CodeOf(type);
    const std::string text = ZQXLocalization::Get("!!ALLIANCE_HELP_REQUEST_SENT_MESSAGE");
    if (code == int(LarkspurErrorCode::HELPJOBALREADYEXISTS)) return ToastController::ShowInformationalToast(text);
    if (ICMultiplayer::IsRefused(type) || !SimplePopupController::Instance()) return;
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!ALLIANCE_HELP_REQUEST_SENT_TITLE"), text);
    SimplePopupController::Instance()->RemoveTutorialObjects();
}

// Whoever has sent the help looks at the code himself.
static void ProcessAcceptHealSent(ICMPMessageType type, MessageCursor)
{
    const auto code = LarkspurErrorCode(ICMultiplayer::CodeOf(type));
    if (code != LarkspurErrorCode::INSUFFICIENTFUNDS && code != LarkspurErrorCode::HELPJOBNOTFOUND) ICMultiplayer::IsRefused(type);
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(ICMPMessageType::GET_HEAL_REQUEST, ProcessHealRequest, MessageSource::Chat);
    hub.On(ICMPMessageType::GET_ACCEPT_HEAL, ProcessAcceptHeal, MessageSource::Chat);
    hub.On(ICMPMessageType::REMOVE_HEAL_REQUEST, ProcessRemoveHeal, MessageSource::Chat);
    hub.On(ICMPMessageType::GET_HEAL_REQUEST_DATA, Granted(ProcessGetHealRequestData));
    hub.On(ICMPMessageType::GET_PIP_COUNT, Granted(ProcessGetPipCount));
    hub.On(ICMPMessageType::HEAL_REQUEST_SENT, ProcessHealRequestSent);
    hub.On(ICMPMessageType::ACCEPT_HEAL_SENT, ProcessAcceptHealSent);
});
