#include "analytics/PrimerManager.h"

#include "analytics/PrimerPopupController_R48.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Reset.h"
#include "engine/system/Preferences.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/support/Attribution.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupLoader.h"

DESCRIBE(PrimerManager) {}

static constexpr const char *kCounts = "PRIMER_SAVE_DATA", *kLastShow = "PRIMER_LAST_TIME_SHOW", *kToday = "PRIMER_COUNT_TODAY",
                            *kTotal = "PRIMER_COUNT_TOTAL", *kByLocation = "PRIMER_COUNT_LOCATION";

static const OnReload s_reset([] { PrimerManager::IsActivePrimer = false; });

static Ref<PrimerPopupController_R48> Popup()
{
    return SimplePopupLoader::HasInstance() ? SimplePopupLoader::Instance()->PrimerController() : nullptr;
}
static int64_t Now() { return DateTime::UtcNow().ToUnix(); }

void PrimerManager::OnCreated()
{
    const Value saved = Json::Parse(Preferences::GetText(kCounts));
    if (!saved.IsMap()) return;
    m_counts.today = TFUtils::TryLoadNullableInt(saved, kToday).value_or(0);
    m_counts.total = TFUtils::TryLoadNullableInt(saved, kTotal).value_or(0);
    const Value* byLocation = saved.Find(kByLocation);
    if (!byLocation || !byLocation->IsList()) return;
    for (size_t i = 0; i < std::min(byLocation->size(), m_counts.byLocation.size()); ++i)
        if ((*byLocation)[int(i)].IsNumber()) m_counts.byLocation[i] = (*byLocation)[int(i)].To<int>();
}

void PrimerManager::Save() const
{
    const ValueList byLocation(m_counts.byLocation.begin(), m_counts.byLocation.end());
    Preferences::SetText(kLastShow, std::to_string(m_lastShow));
    Preferences::SetText(kCounts, Json::Write(ValueMap{{kToday, m_counts.today}, {kTotal, m_counts.total}, {kByLocation, byLocation}}));
    Preferences::Save();
}

int64_t PrimerManager::LastShowPrimer()
{
    if (m_lastShow == -1 && Preferences::Has(kLastShow)) TryParseNumber(Preferences::GetText(kLastShow), m_lastShow);
    return m_lastShow;
}

// ---- Whether to ask

void PrimerManager::CheckPrimerIDFA(PrimerLocation location, Callback<> next)
{
    if (IsActivePrimer || !MayAsk(location)) return next();
    m_next = std::move(next);
    Show(location);
}

bool PrimerManager::MayAsk(PrimerLocation location)
{
    const MiscParams& rules = MiscParams::Instance();
    if (userAccepted || !rules.IDFARemoteEnable) return false;
    const bool isCalm = TutorialController::IsFTUEComplete() && !TutorialController::IsTeaching();
    if (location != PrimerLocation::TermsOfService && TutorialController::HasInstance() && !isCalm) return false;
    if (!Popup()) return false;

    const int64_t pause = Now() - LastShowPrimer();
    if (pause >= rules.IDFAMacroCooldown) {
        m_counts = {.total = m_counts.total};
        Save();
    }
    const size_t place = size_t(location);
    const bool hasLocationCap = place < rules.IDFALocationCap.size();
    return m_counts.today < rules.IDFAMacroCap && (!hasLocationCap || m_counts.byLocation[place] < rules.IDFALocationCap[place]) &&
           pause >= rules.IDFAMicroCooldown;
}

// ---- The question

void PrimerManager::Show(PrimerLocation location)
{
    constexpr int kVariants = 3;
    const int perVariant = MiscParams::Instance().IDFACreativeCap;
    const int variant = perVariant > 0 ? m_counts.total / perVariant % kVariants + 1 : 1;
    IsActivePrimer = true;
    m_location = location;
    m_showBefore = std::exchange(m_lastShow, Now());
    ++m_counts.today;
    ++m_counts.total;
    ++m_counts.byLocation[size_t(location)];
    Save();
    Popup()->ShowIDFA(variant, Bind(this, &PrimerManager::Close));
    Report("Show Primer", /*isTap=*/false);
}

void PrimerManager::Close(bool isAccepted)
{
    Report(isAccepted ? "Allow" : "Reject", /*isTap=*/true);
    IsActivePrimer = false;
    std::exchange(m_next, nullptr)();
    if (isAccepted)
        AttributionPackage::RequestTrackingAuthorization(Bind(this, [](PrimerManager& self, NativeInfo::IDFAPermissionStatus status) {
            self.Report(NameOf(status), /*isTap=*/true);
            self.userAccepted = true;
        }));
    std::exchange(m_afterAnswer, nullptr)();
}

void PrimerManager::ForceCloseLastPrimerOnTutorialActive()
{
    if (!IsActivePrimer) return;
    --m_counts.today;
    --m_counts.total;
    --m_counts.byLocation[size_t(m_location)];
    m_lastShow = m_showBefore;
    Save();
    if (const Ref<PrimerPopupController_R48> popup = Popup()) popup->HideIDFA();
    Report("Dismiss", /*isTap=*/true);
    IsActivePrimer = false;
    std::exchange(m_next, nullptr)(); // the start of the game may wait for it
}

void PrimerManager::Report(const std::string& interactionObject, bool isTap) const
{
    const std::string place = NameOf(m_location);
    AnalyticsPackage::Events().TrackUI({.screenId = "primer",
                                           .screenName = "Primer",
                                           .screenType = "pop-up",
                                           .screenCategory = place,
                                           .screenSubcategory = place,
                                           .interactionType = isTap ? "tap" : "load",
                                           .interactionObject = interactionObject},
        ValueMap{{"time_t", TFUtils::ServerTimeUtc().ToUnix()}, {"placement", int(m_location)}});
}
