#include "factions/feud/FactionFeudLiveFeedTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(FactionFeudLiveFeedTileScript)
{
    TEMPLATE("Prefabs/Factions/FeudLiveFeed");
    FIELDS(val_AllyName, val_OppName, val_WarScorePlus, TickerVictoryRoot, TickerDefeatRoot, TickerScoreRoot)
    OPTIONAL_FIELDS(AllyPortraitImg, OppPortraitImg, ShowTween, HideTween, AllyDefeatedTween, OppDefeatedTween)
}

void FactionFeudLiveFeedTileScript::AddToLiveFeed(LiveFeedData fight)
{
    LiveFeedDataList.Add(std::move(fight));
    if (!m_telling && GetObject().IsActive()) m_telling = StartRoutine(Tell());
}
void FactionFeudLiveFeedTileScript::OnEnabled()
{
    for (const Ref<SceneObject>& part : {TickerVictoryRoot, TickerDefeatRoot, TickerScoreRoot}) Switch(part, false);
    m_telling = StartRoutine(Tell());
}

void FactionFeudLiveFeedTileScript::Show(const LiveFeedData& fight)
{
    for (const auto& [image, path] : {std::pair(AllyPortraitImg, &fight.allyPortraitPath), {OppPortraitImg, &fight.oppPortraitPath}})
        if (image && !path->empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(*path, image);
    val_AllyName->SetText(Text::Literal(fight.allyName));
    val_OppName->SetText(Text::Literal(fight.oppName));
    val_WarScorePlus->SetText(Grouped(fight.warScorePlus));
}

Routine FactionFeudLiveFeedTileScript::Tell()
{
    while (!LiveFeedDataList.empty()) {
        curLiveFeedIndex = (curLiveFeedIndex + 1) % LiveFeedDataList.Count();
        const LiveFeedData fight = LiveFeedDataList[size_t(curLiveFeedIndex)];
        Show(fight);
        PlayTween(ShowTween);
        co_await Seconds(2);
        PlayTween(fight.isAllyWinner ? OppDefeatedTween : AllyDefeatedTween);
        Switch(TickerVictoryRoot, fight.isAllyWinner);
        Switch(TickerDefeatRoot, !fight.isAllyWinner);
        co_await Seconds(fight.isAllyWinner ? 5 : 8);
        Switch(TickerVictoryRoot, false);
        if (fight.isAllyWinner) {
            Switch(TickerScoreRoot, true);
            co_await Seconds(3);
        }
        for (const Ref<SceneObject>& part : {TickerDefeatRoot, TickerScoreRoot}) Switch(part, false);
        PlayTween(HideTween);
        co_await Seconds(0.4);
    }
}
