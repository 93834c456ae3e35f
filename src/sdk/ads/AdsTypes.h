#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Map.h"
#include "engine/core/Value.h"

#include <optional>
#include <string>

// Reports carry these by name, in small letters.
ENUM(AdType, NONE = 0, BANNER, INTERSTITIAL, REWARDED, OFFERWALL)
ENUM(AdMediator, MAX = 0, TAPJOY, NIMBUS, NONE)
ENUM(AdNetworkType, UNKNOWN = 0, TRADITIONAL, BACKFILL, ADVANCED_BIDDING)
ENUM(ImpressionPrecision, EXACT = 0, PUBLISHER_DEFINED, ESTIMATED, UNDISCLOSED, UNDEFINED, NORVANE_ESTIMATED, UNKNOWN)
ENUM(GdprConsentStatus, UNKNOWN = 0, DOES_NOT_APPLY, YES, NO)
ENUM(RtbEngineStatus, RTB_ENABLED = 0, RTB_DISABLED, RTB_SKIPPED)
ENUM(AdFailureReason, UNSPECIFIED = 0, NETWORK_ERROR, NO_FILL, NO_AD_READY, AD_CANCELED, MEDIATOR_NOT_INITIALIZED, TIMEOUT, EXCEPTION)
ENUM(AdSkipReason, ALREADY_LOADED = 0, ALREADY_LOADING, ALREADY_SHOWING, AD_DISABLED, CAPPING_RULE, PACING_RULE, EXCLUDED_OPPORTUNITY)
ENUM(AdDismissedReason, NONE = 0, REFRESH, ARTIFICIAL_DISMISS, OTHER_AD_TYPE_WILL_BE_DISPLAYED)

// Where in the game an ad is wanted: Placement("end_match", {{"time_since_last_interstitial", "300"}})
struct Placement {
    Placement(std::string primary = "none", std::optional<Map<std::string, std::string>> extras = {}, int opportunity = -1)
        : Primary(primary.empty() ? "none" : std::move(primary)), Opportunity(opportunity), Extras(std::move(extras))
    {
    }
    std::string Primary;
    int Opportunity; // which one of a placement that returns; -1: not counted
    std::optional<Map<std::string, std::string>> Extras;
    Value SerializeExtras() const; // null without any
};

// What a mediator tells of one ad. Revenue is that of this one impression: a thousandth of what a thousand bring.
struct ImpressionData {
    std::string AdUnitId, NetworkLineItemId, CreativeId;
    double Revenue = 0;
    std::string Precision, Network, AuctionId;
    AdNetworkType NetworkType = AdNetworkType::UNKNOWN;

    static ImpressionData Read(AdMediator mediator, const std::string& json);
    // A report at display refines that of the load, and never wipes anything out.
    static ImpressionData Merge(const ImpressionData& load, const ImpressionData& display);
};

bool IsZero(double number); // near enough

struct FailureInfo {
    AdFailureReason reason = AdFailureReason::UNSPECIFIED;
    std::string detail;
    static FailureInfo Read(const std::string& json);
};
