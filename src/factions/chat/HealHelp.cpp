#include "factions/chat/HealHelp.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "events/missions/GameAchievementData.h"
#include "factions/FactionReports.h"
#include "factions/feud/FactionFeudManager.h"
#include "items/CurrencyManager.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "social/AllianceHelpChat.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/screen/StoreConfirmModals.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"

static constexpr const char *kToken = "FactionToken", *kPackage = "Conversion_HC_to_FactionToken_1";

// ---- The player asks

int HealHelp::CountFreePlaces()
{
    return std::max(MiscParams::Instance().HealRequestSlotCount - PlayerInfoScript::Player().HealRequestedSS.Count(), 0);
}

bool HealHelp::CanAskFor(WrestlerItem& superstar)
{
    const Ref<FactionFeudManager>& feud = FactionFeudManager::Instance();
    const bool isLocked = superstar.InFightCard || (superstar.InFactionFeud && feud && feud->ShouldLockWrestlers());
    return superstar.IsInjured() && !isLocked && !PlayerInfoScript::Player().HealRequestedSS.Contains(superstar.GetOriginalWrestlerID());
}

int HealHelp::CountThoseInNeed()
{
    return int(
        std::ranges::count_if(PlayerInfoScript::Resources().Wrestlers, [](const Ptr<WrestlerItem>& each) { return CanAskFor(*each); }));
}

void HealHelp::OpenRequest()
{
    if (CountFreePlaces() == 0)
        return ToastText(ZQXLocalization::FillTag(
            "!!FACTION_TOAST_MAX_HELP_REQUEST", "<max>", std::to_string(MiscParams::Instance().HealRequestSlotCount)));
    if (CountThoseInNeed() == 0) return Toast("!!FACTION_TOAST_NO_INJURED_SS");
    UIManager::Instance()->QueuePush("frontEnd_faction_ss_heal_request");
}

void HealHelp::ForgetHealed()
{
    LKPlayerData& player = PlayerInfoScript::Player();
    const auto isHealed = [](const std::string& id) {
        const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().GetWrestler(id);
        return !superstar || !superstar->IsInjured();
    };
    player.HealRequestedSS.RemoveIf(isHealed);
    player.HealRequestedSSData.RemoveIf([&](const std::string& id, const LKPlayerData::HealRequestedData&) { return isHealed(id); });
}

// ---- The player helps

int HealHelp::CountTokens() { return int(PlayerInfoScript::Resources().GetCurrencyAmount(kToken)); }

// What another one has answered meanwhile costs nothing.
static Routine Send(Ptr<AllianceHelpChat> call)
{
    struct Answer {
        std::optional<bool> isAccepted;
    };
    const Ptr<Answer> answer = New<Answer>();
    const auto hear = [answer](bool success, const Value&) {
        answer->isAccepted = success && ICMultiplayer::CodeOf(ICMPMessageType::ACCEPT_HEAL_SENT) >= 0;
    };
    Multiplayer::ExecuteWithBlocking(Multiplayer::AcceptHealRequest(call->UDID, call->WrestlerId, hear)->AlsoIfLost());
    co_await Until([answer] { return answer->isAccepted.has_value(); });
    if (!*answer->isAccepted) co_return;
    const Ptr<WrestlerData> superstar = WrestlerDataManager::Instance().GetData(call->WrestlerId);
    LKAnalyticsManager::TrackAllianceHelpData("Help Sent", call->WrestlerId, superstar ? superstar->Name() : "");
    for (const auto condition : {AchievementConditionType::Heal_Help, AchievementConditionType::Daily_Heal_Help})
        GameAchievementDataDataManager::Instance().SetAchievement(condition, 1);
}

static Routine SendAll(List<Ptr<AllianceHelpChat>> calls)
{
    for (const Ptr<AllianceHelpChat>& call : calls) co_await Send(call);
    PlayerInfoScript::Instance()->SaveLK();
}

static void Start(const List<Ptr<AllianceHelpChat>>& calls) { ICMultiplayer::Instance()->StartRoutine(SendAll(calls)); }

static void BuyToken(const Ptr<AllianceHelpChat>& call)
{
    const Ptr<StoreData> package = StoreDataManager::Instance().GetData(kPackage);
    if (!package) return;
    if (PlayerInfoScript::Resources().HardCurrency() < package->CurrencyCountFrom)
        return LKIAPManager::ShowNotEnoughCurrency("HardCurrency", [call] { BuyToken(call); });
    StoreConfirmModals::Instance()->ShowConversion(package, [call](bool isConfirmed) {
        if (!isConfirmed) return;
        CurrencyManager::ConvertCurrency(kPackage, [call](bool success, const Value&) {
            if (success && HealHelp::CountTokens() > 0) Start({call});
        });
    });
}

void HealHelp::Help(const Ptr<AllianceHelpChat>& call)
{
    if (call->isUser) return Toast("!!FACTION_HELP_CANT_HELP_YOURSELF");
    if (call->SelfClicked) return Toast("!!FACTION_HELP_ALREADY_HELPED");
    if (CountTokens() > 0) Start({call});
    else BuyToken(call);
}

void HealHelp::HelpAll(const List<Ptr<AllianceHelpChat>>& calls)
{
    const size_t count = std::min(size_t(std::max(CountTokens(), 0)), calls.size());
    if (count == 0) return;
    Start({calls.begin(), calls.begin() + long(count)});
    Toast("!!R36_HEAL_TOAST");
}
