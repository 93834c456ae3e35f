#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "superstars/hub/RewardSources.h"

class GachaEventData;
class Image;
class ZQXText;

// One place where an item can be won, with a button that leads there.
class TrainersTokenTileController : public Component {
    COMPONENT(TrainersTokenTileController, Component)
public:
    void PopulateTheRoadQuest(const RewardSources::Match& match);
    void PopulateLTToursQuest(const RewardSources::Match& match);
    void PopulateFightCard(const RewardSources::Match& match);
    void PopulateRBE_Milestone(const RewardSources::Contest& contest);
    void PopulateRBE_Leaderboard(const RewardSources::Contest& contest);
    void PopulateTrack(const RewardSources::Step& step);
    void PopulateGacha_R56(const Ptr<GachaEventData>& gacha); // hidden until the server has told its details

    void OnClickGo();
    void ConfigureMinWidth(float width);
    static std::string GetDifficultyModeText(int difficulty);

    bool sendAnalytics = false; // a tap on the button is reported

private:
    void Fill(const std::string& title, const std::string& text, const Color& color);
    void LeadTo(const char* name, Callback<> jump);
    void SendAnalyticsForShards_R56() const;

    Ref<ZQXText> title, description; // the title may be missing
    Color BGColorRoad, BGColorLT, BGColorFC, BGColorRBE, BGColorGacha;
    Ref<Image> BGPlate;
    const char* m_target = ""; // as it is reported
    Callback<> m_jump;
};
