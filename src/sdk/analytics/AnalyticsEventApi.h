#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Value.h"

#include <optional>
#include <string>

ENUM(EventType, Game = 0, DeviceProperty, UnregisterDeviceProperty, ClearDeviceProperties, ABTest, Business, Advertisement, Error, Custom,
    Performance)
ENUM(EventPriority, Low = 0, Medium, High)

// The events that every game of the maker reports in the same form. A field named here is sent, in this order; an optional one
// without a value is not.
struct FirstTimeFlowEvent {
    std::string tutorialVersion, tutorialName;
    int step = 0;
    std::string stepName;
    int64_t duration = 0;
    bool skipped = false, isOptional = false, isBranching = false, fteComplete = false, alreadyCompleted = false;
    std::optional<bool> expired;
    std::optional<int> invalidAttempts;
    std::optional<std::string> valueSelected, tutorialType;
    std::optional<int> stepOrder;
    std::optional<std::string> tutorialId, stepId;
    std::optional<bool> isFirstStep, isLastStep;
    std::optional<int> subStep;
    std::optional<std::string> subStepName, tutorialModule;
};
struct PaymentEvent {
    bool success = false;
    std::string error, paymentType;
    int amountUs = 0, amountLocal = 0; // cents
    std::string localCurrencyType, storeSku, gameSku, paymentId;
    std::optional<std::string> subscriptionId, subscriptionName, billingStartTime, billingEndTime;
    std::optional<int> subscriptionDurationDays;
    std::optional<std::string> formattedGameSku;
};
struct GameTransactionEvent {
    std::optional<std::string> itemInstanceId;
    std::string itemName, itemId, itemCategory;
    std::optional<std::string> itemRarity;
    int itemQuantity = 0;
    std::optional<int> itemBalance;
    std::string referenceType;
    std::optional<std::string> referenceSubtype, referenceSubtype2, referenceSubtype3, referenceGlobalId, referenceId, referenceName,
        referenceMemo, referencePlayId;
    std::string transactionId, transactionType, transactionSubtype;
    std::optional<std::string> transactionSubtype2, transactionPromoId, referenceGlobalEventId, referenceEventId, allianceId;
};
struct ConnectEvent {
    std::string connectionType = "Facebook", context;
    std::string firstName, lastName, gender, birthday, email;
    std::optional<int> age;
    std::string id, action;
};
struct UIEvent {
    std::string screenId, screenName;
    std::string screenType = "screen"; // or "pop-up"
    std::string screenCategory, screenSubcategory;
    std::optional<std::string> previousScreenId, previousScreenName, previousScreenCategory;
    std::string interactionType = "tap"; // or "load"
    std::string interactionObject;
    std::optional<std::string> interactionObjectCategory, screenContent, flowName;
    std::optional<int> flowOrder;
    std::optional<std::string> screenSection;
};
struct AchievementEvent {
    std::string id, name, system;
    std::optional<std::string> metric;
    std::optional<int> requiredQuantity;
    std::optional<std::string> rewardCommodityKey;
    std::optional<int> rewardQuantity;
};
struct FrameRateEvent {
    float batteryLevel = 0, average = 0, high = 0, low = 0, samples = 0, deviation = 0;
    std::string scene, context;
    float dropRate = 0;
};

// `more`: the caller's own parameters; their names are sent in lower case.
class AnalyticsEventApi {
public:
    void TrackCustomEvent(const std::string& name, const Value& more = {}, EventPriority priority = EventPriority::High);
    void TrackCustomEvent(EventType type, const std::string& name, const Value& more, EventPriority priority = EventPriority::High);
    void TrackAppOpen(const std::string& deepLinkId = "", const Value& more = {});
    void TrackFirstTimeExperienceFlow(const FirstTimeFlowEvent& event, const Value& more = {});
    void TrackPayment(const PaymentEvent& event, const Value& more = {});
    void TrackLevelUp(int level, std::optional<int> previous = {}, std::optional<int> reached = {}, const Value& more = {});
    void TrackConnect(const ConnectEvent& event, const Value& more = {});
    void TrackGameTransaction(const GameTransactionEvent& event, const Value& more = {});
    void TrackAchievement(const AchievementEvent& event, const Value& more = {});
    void TrackUI(const UIEvent& event, const Value& more = {});
    void TrackDeviceProperty(const std::string& name, const Value& value);

    // What the SDK reports by itself.
    void TrackInstall(); // once for each installation
    void TrackAdvertisingTracking(const std::string& advertisingId);
    void TrackFpsRecorder(const FrameRateEvent& event);
    void TrackHeartbeat(std::optional<std::string> context = {}, std::optional<int64_t> fileTime = {}); // 100 ns since 1601
    void TrackStartupComplete();
    void TrackDeepLink(const std::string& address);
    void TrackDeviceProperties(const std::string& name, const Value& properties);
    void TrackDevice(); // what the device can do
    void TrackSDKPackages();

private:
    void TrackEvent(const std::string& name, Value own, const Value& more = {}, EventType type = EventType::Game,
        EventPriority priority = EventPriority::High);

    int m_uiIndex = 1;
    bool m_isWarmStart = false;
};
