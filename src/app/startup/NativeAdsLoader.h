#pragma once
#include "engine/scene/Component.h"

// Holds the frames in which the SDK shows its messages and advertisements, for the whole run.
class NativeAdsLoader : public Component {
    COMPONENT(NativeAdsLoader, Component)
public:
    void OnCreated() override;

    List<std::string> templates = {"RateApp", "FullScreenIntersitialWebLink", "LargeInterstitialWebLink", "SmallInterstitialWebLink",
        "FullScreenIntersitial", "LargeInterstitial", "SmallInterstitial", "ChainedMessage"};
};
