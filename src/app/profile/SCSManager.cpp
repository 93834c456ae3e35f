#include "app/profile/SCSManager.h"

#include "app/profile/ClientEvents.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/profile/SegmentRequests.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/system/Clock.h"
#include "net/ICMultiplayer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/TutorialController.h"

DESCRIBE(SCSManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

void SCSManager::OnCreated()
{
    Singleton::OnCreated();
    ICMultiplayerEvent::onGetSCSData += Bind(this, &SCSManager::OnGetSCSData);
}

void SCSManager::OnDestroyed()
{
    ICMultiplayerEvent::onGetSCSData -= Bind(this, &SCSManager::OnGetSCSData);
    Singleton::OnDestroyed();
}

// ---- Asking

void SCSManager::UpdateRequestTime()
{
    if (Instance()) Instance()->m_delay = MiscParams::Instance().SCSDelayRequestSecond;
}

void SCSManager::UpdateSCSData()
{
    const bool isBeginner = TutorialController::Instance() && !TutorialController::IsFTUEComplete();
    if (!Instance() || isBeginner) return;
    Instance()->needRequest = true;
    Instance()->GetNewSCSData();
}

void SCSManager::GetNewSCSData()
{
    if (!m_delayed) m_delayed = StartRoutine(RequestLater());
}

Routine SCSManager::RequestLater()
{
    co_await Seconds(m_delay);
    if (SceneFlowManager::InBattleScene()) ResetRequestVariable();
    else RequestNow();
}

void SCSManager::UpdateSegmenDataImmediately(Answered answered, bool isRealtime)
{
    if (Instance()) Instance()->RequestNow(std::move(answered), isRealtime);
    else answered(false, Value());
}

void SCSManager::RequestNow(Answered answered, bool isRealtime)
{
    m_delayed.Stop();
    RequestGetSCSTime = Clock::Real();
    NeedToGetNewSCSData = false;
    ResetRequestVariable();
    Multiplayer::GetSCSData(answered, isRealtime)->AlsoIfLost()->Execute();
}

// ---- Reporting

void SCSManager::SetSCSAttributes(const Value& attributes)
{
    if (attributes.size() > 0) Multiplayer::SetSCSAttributes(attributes)->Execute();
}

void SCSManager::TrackSSCount()
{
    if (!PlayerInfoScript::HasInstance()) return;
    const Value counts = ValueMap();
    auto count = [&](const std::string& key) { counts.Set(key, TFUtils::LoadInt(counts, key, 0) + 1); };
    List<Ptr<WrestlerItem>> owned = PlayerInfoScript::Resources().Wrestlers;
    owned.RemoveIf([](const Ptr<WrestlerItem>& wrestler) { return !wrestler || !wrestler->Form; });
    for (const Ptr<WrestlerItem>& wrestler : owned) count("lp.have_ss_class." + NameOf(wrestler->GetMainGemType()));
    for (const Ptr<WrestlerItem>& wrestler : owned) count("lp.have_ss_rarity._" + wrestler->Form->TierRarityToStringForSCS());
    SetSCSAttributes(counts);
}

// ---- Messages from the server

void SCSManager::OnGetSCSData(const Value& attributes)
{
    const Ref<SpindleSessionManager>& session = SpindleSessionManager::Instance();
    if (session && session->SCSUserAttributes) session->SCSUserAttributes->UpdateSCSUserAttributes(attributes, true);
}

static void OnSegment(ICMPMessageType type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) >= 0 && data.Current().IsMap()) ICMultiplayerEvent::onGetSCSData(data.Current());
}

static void OnSCSDataUpdated(ICMPMessageType type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) < 0 || !SCSManager::HasInstance()) return;
    SCSManager::Instance()->NeedToGetNewSCSData = data.Current().IsMap() && TFUtils::LoadBool(data.Current(), "realtime_update", false);
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(ICMPMessageType::GET_SCS_DATA, OnSegment);
    hub.On(ICMPMessageType::SCS_DATA_UPDATE, OnSCSDataUpdated);
});
