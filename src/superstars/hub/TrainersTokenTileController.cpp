#include "superstars/hub/TrainersTokenTileController.h"

#include "analytics/TrackUIData_R49.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "events/contests/RBEEventData.h"
#include "gacha/GachaEventData.h"
#include "gacha/GachaManager.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/club/FightClubController.h"
#include "social/DeepLinkManager.h"
#include "ui/ScreenReports.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"

DESCRIBE(TrainersTokenTileController)
{
    FIELDS(description, BGColorRoad, BGColorLT, BGColorFC, BGColorRBE, BGColorGacha, BGPlate)
    OPTIONAL_FIELDS(title, sendAnalytics)
    BUTTONS(OnClickGo)
}

// ---- What it says

std::string TrainersTokenTileController::GetDifficultyModeText(int difficulty)
{
    constexpr const char* kNames[] = {"!!MODE_NORMAL", "!!MODE_HARD", "!!MODE_HELL"};
    return difficulty >= 0 && difficulty < int(std::size(kNames)) ? ZQXLocalization::Get(kNames[difficulty]) : "";
}

void TrainersTokenTileController::Fill(const std::string& heading, const std::string& text, const Color& color)
{
    Write(title, heading);
    Write(description, text);
    if (BGPlate) BGPlate->SetColor(color);
}

void TrainersTokenTileController::LeadTo(const char* name, Callback<> jump)
{
    m_target = name;
    m_jump = std::move(jump);
}

static std::string BookOf(const QuestData& quest) { return ZQXLocalization::Get(quest.Chapter()->BookName()); }

static std::string Describe(const char* key, const QuestData& quest)
{
    const std::string book = BookOf(quest), chapter = ZQXLocalization::Get(quest.Chapter()->Name());
    std::string text = ZQXLocalization::Get(key);
    if (book == chapter) text = ReplaceAll(text, "<bookName>, ", ""); // a tour of one chapter
    text = ReplaceAll(ReplaceAll(text, "<bookName>", book), "<chapterName>", chapter);
    text = ReplaceAll(text, "<levelNumber>", std::string(quest.LevelNo()));
    return ReplaceAll(text, "<levelName>", ZQXLocalization::Get(quest.LevelName()));
}

static void JumpTo(const QuestData& quest, int difficulty)
{
    const Ref<DeepLinkManager> links = DeepLinkManager::Instance();
    links->JumpToPvEChapter(quest.Chapter(), std::string(quest.ID), difficulty, /*openPreparation=*/false);
    links->StartDeepLinkJump(true);
}

void TrainersTokenTileController::PopulateTheRoadQuest(const RewardSources::Match& match)
{
    const Ptr<QuestData> quest = match.quest;
    const std::string mode = " [" + GetDifficultyModeText(match.difficulty) + "]";
    const std::string place = BookOf(*quest) + " - " + ZQXLocalization::Get(quest->Chapter()->Name());
    Fill(BookOf(*quest), (title ? place : Describe("!!TOKEN_REDIRECT_THE_ROAD", *quest)) + mode, BGColorRoad);
    LeadTo("pve", [quest, difficulty = match.difficulty] { JumpTo(*quest, difficulty); });
}

void TrainersTokenTileController::PopulateLTToursQuest(const RewardSources::Match& match)
{
    const Ptr<QuestData> quest = match.quest;
    const int64_t left = quest->Chapter()->CheckChapterAvailability(); // 0: it stays
    const std::string text =
        left > 0 ? ReplaceAll(Describe("!!TOKEN_REDIRECT_LT_TOURS", *quest), "<timer>", PlayerInfoScript::BuildSeasonDaysString(left))
                 : Describe("!!TOKEN_REDIRECT_THE_ROAD", *quest);
    Fill(BookOf(*quest), text + " [" + GetDifficultyModeText(match.difficulty) + "]", BGColorLT);
    LeadTo("pve", [quest, difficulty = match.difficulty] { JumpTo(*quest, difficulty); });
}

void TrainersTokenTileController::PopulateFightCard(const RewardSources::Match& match)
{
    const QuestData& quest = *match.quest;
    const Ptr<FightCard> card = FightCardManager::Instance()->GetFightCardOfChapterID(quest.Chapter()->ID);
    const int64_t left = card ? card->GetTimeRemaining() : 0; // 0: it stays
    std::string text = Describe(left > 0 ? "!!TOKEN_REDIRECT_FIGHTCARD" : "!!TOKEN_REDIRECT_OPEN_FIGHTCARD", quest);
    text = ReplaceAll(text, "<fc_name>", ZQXLocalization::Get(quest.Chapter()->Name()));
    text = ReplaceAll(text, "<tier>", std::to_string(match.tier + 1));
    text = ReplaceAll(text, "<timer>", PlayerInfoScript::BuildSeasonDaysString(left));
    Fill(BookOf(quest), text, BGColorFC);
    LeadTo("fight_card", [chapter = quest.Chapter(), tier = match.tier + 1, place = match.place] {
        DeepLinkManager::Instance()->JumpToFightCardReward(chapter, tier, place);
        DeepLinkManager::Instance()->StartDeepLinkJump(/*shade=*/true);
    });
}

static Callback<> ToContest(const RBEEventData& event)
{
    return [link = "larkspur://dat.Action.rbe/" + event.ID] { DeepLinkManager::Instance()->HandleOnDeepLinkRequested(link); };
}

void TrainersTokenTileController::PopulateRBE_Milestone(const RewardSources::Contest& contest)
{
    const std::string name = contest.event->EventName();
    const std::string text = ZQXLocalization::FillTag("!!TOKEN_REDIRECT_RBE_MILESTONE", "<event_name>", name);
    Fill(name, ReplaceAll(text, "<points>", Grouped(contest.points)), BGColorRBE);
    LeadTo("rbe", ToContest(*contest.event));
}

void TrainersTokenTileController::PopulateRBE_Leaderboard(const RewardSources::Contest& contest)
{
    const std::string name = contest.event->EventName();
    const std::string text = ZQXLocalization::FillTag("!!TOKEN_REDIRECT_RBE_LEADERBOARD", "<event_name>", name);
    Fill(name, ReplaceAll(text, "<rank>", contest.ranks), BGColorRBE);
    LeadTo("rbe", ToContest(*contest.event));
}

void TrainersTokenTileController::PopulateTrack(const RewardSources::Step& step)
{
    const char* key = step.isForSubscribers ? "!!TOKEN_REDIRECT_TRACK_SUBSCRIBERS" : "!!TOKEN_REDIRECT_TRACK";
    Fill(ZQXLocalization::Get("!!LEAGUE_TAB_TRACK"), ZQXLocalization::Fill(key, Grouped(step.points)), BGColorLT);
    LeadTo("track", [] { DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.leaguehub/2"); });
}

void TrainersTokenTileController::PopulateGacha_R56(const Ptr<GachaEventData>& gacha)
{
    if (BGPlate) BGPlate->SetColor(BGColorGacha);
    m_jump = nullptr;
    if (!gacha) return;
    Write(description, ZQXLocalization::Get(gacha->Name));
    LeadTo("gacha", [gacha] {
        const Ptr<GachaDetailInfo> details = GachaManager::Exist(gacha->ID);
        if (details && details->ID == "VictoryGacha") {
            BottomMenuController::Instance()->OnClickButton(MenuType::Gacha);
        } else GachaManager::OpenDetails(gacha);
    });
    const bool isKnown = bool(GachaManager::Exist(gacha->ID));
    GetObject().SetActive(isKnown);
    if (isKnown) return;
    GachaManager::GetGachaDetails([self = Ref<TrainersTokenTileController>(this), id = gacha->ID](bool ok, const Value&) {
        if (self) self->GetObject().SetActive(ok && GachaManager::Exist(id));
    });
}

void TrainersTokenTileController::ConfigureMinWidth(float width)
{
    if (const Ref<LayoutElement> element = GetComponent<LayoutElement>()) element->SetMinWidth(width);
}

// ---- The button

void TrainersTokenTileController::OnClickGo()
{
    if (!m_jump) return;
    const auto go = [self = Ref<TrainersTokenTileController>(this), jump = m_jump] {
        if (self && self->sendAnalytics) self->SendAnalyticsForShards_R56();
        jump();
    };
    const Ref<FightClubController> lineup = UIManager::Instance()->GetScreen<FightClubController>();
    if (lineup && lineup->CheckForWarning()) return lineup->Back(go, /*isHomeButton=*/false);
    go();
}

void TrainersTokenTileController::SendAnalyticsForShards_R56() const
{
    LKAnalyticsManager::TrackUI({.screenId = "Pop_Convert_Shards",
                                    .screenName = "ShardConversionPopup",
                                    .screenType = "screen",
                                    .category = "battle_go",
                                    .interactionType = "tap",
                                    .interactionObject = "go_button",
                                    .screenContent = m_target,
                                    .flowName = "overshard_sink"},
        true);
}
