#include "events/contests/RBETaskTile_R44.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "events/contests/ContestPictures.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEPointMethodData.h"
#include "events/contests/RBEPointMethodEntry.h"
#include "events/SeasonEvents.h"
#include "factions/members/AllianceManager.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "pvp/VersusTourneyItemData.h"
#include "social/DeepLinkManager.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/TokenData.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(RBETaskEmpty_R44) { FIELDS(titleText, bodyText) }
DESCRIBE(RBETaskTile_R44)
{
    FIELDS(descriptionText, scoreText, timerVal, attemptVal, scoreIcon, taskImage, timerGroup, attemptGroup, completedOverlay, taskButton)
    OPTIONAL_FIELDS(taskIconFrame, badgeIcon, taskItem, taskIconSprites, factsHeight)
    BUTTONS(OnTappedTile)
}

void RBETaskEmpty_R44::Populate(const std::string& title, const std::string& body)
{
    Write(titleText, ZQXLocalization::Get(title));
    Write(bodyText, ZQXLocalization::Get(body));
}

// Those before the first number.
static std::string WithColouredWords(const std::string& text)
{
    const size_t number = text.find("{0}");
    return number == text.npos ? text : " <color=@amber>" + text.substr(0, number) + "</color>" + text.substr(number);
}

void RBETaskTile_R44::Populate(const Ptr<RBEEventData>& event, const Ptr<RBEPointMethodEntry>& task, int attempts, bool isNew)
{
    mRBEEvent = event;
    m_task = task->Data();
    if (!m_task) return;
    Switch(badgeIcon, isNew);
    const int most = m_task->FiniteCompletionCount;
    Switch(attemptGroup, most >= 1);
    if (most >= 1) Write(attemptVal, Format(WithColouredWords(ZQXLocalization::Get("!!R44_TASK_ATTEMPTS_TEXT")), attempts, most));
    Write(descriptionText, Describe(*m_task));
    ShowScore();
    ShowPicture();
    const bool isOpen = FindWay();
    SetDone(!isOpen || (most >= 1 && attempts >= most));

    // The contest's own end stands on its head.
    const bool endsEarlier = m_task->EndTime.ToUnix() != 0 && m_task->EndTime != event->EndTime;
    m_countdown = endsEarlier ? Countdown::Until(m_task->EndTime.ToUnix(), Countdown::Source::ServerClock) : Countdown();
    Switch(timerGroup, endsEarlier);
    RectTransform& place = descriptionText->GetObject().GetRectTransform();
    if (!m_descriptionBottom) m_descriptionBottom = place.GetOffsetMin().y;
    place.SetOffsetMin({place.GetOffsetMin().x, *m_descriptionBottom + (most >= 1 || endsEarlier ? factsHeight : 0)});
    OnFrame();
}

void RBETaskTile_R44::SetDone(bool isDone)
{
    Switch(completedOverlay, isDone);
    taskButton->SetInteractable(!isDone);
}

std::string RBETaskTile_R44::Describe(RBEPointMethodData& task)
{
    const auto white = [](const std::string& text) { return "<color=white>" + text + "</color>"; };
    const std::string count = task.CompletionCount >= 1 ? Grouped(task.CompletionCount) + " " : "";
    std::string text = ReplaceAll(ZQXLocalization::Get(task.PointTypeDescription), "{0}", task.CompletionConditionDisplay());
    text = ReplaceAll(text, "{1}", white(count));
    text = ReplaceAll(text, "{2}", white(task.CompletionTypeDisplay1()));
    return ReplaceAll(text, "{3}", white(task.CompletionTypeDisplay2()));
}

void RBETaskTile_R44::ShowScore()
{
    const int scheduled = RBEManager::GetScoreBySchedule(*m_task);
    const int score = scheduled == -1 ? m_task->Score : scheduled;
    Switch(scoreIcon, score >= 1);
    Write(scoreText, score >= 1 ? "x" + ZQXLocalization::GetFormattedNumber(score) : "");
    if (score >= 1) mRBEEvent->LoadRBECurrencyID(scoreIcon);
}

// ---- Where it leads

static bool IsOpen(const Ptr<ChapterData>& chapter)
{
    if (!chapter) return true;
    chapter->CheckChapterAvailability();
    return chapter->Active();
}

static bool IsPlaceOpen(const List<std::string>& parts)
{
    const std::string id = parts.size() > 1 ? parts[1] : "";
    if (id.empty()) return true;
    if (parts[0].starts_with("quests")) {
        const Ptr<QuestData> quest = QuestDataManager::Instance().GetData(id);
        return IsOpen(quest && quest->Chapter() ? quest->Chapter() : ChapterDataManager::Instance().GetData(id));
    }
    if (!parts[0].starts_with("tournament")) return true;
    const Ptr<VersusTourneyItemData> tourney = VersusTourneyDataManager_R36::Instance().GetData(id);
    return !tourney || tourney->IsActive();
}

bool RBETaskTile_R44::FindWay()
{
    constexpr std::string_view kAction = "larkspur://dat.action.";
    static const List<std::string> kOfFactions{"alliance", "alliancefocusexpedition", "alliancefocusarena", "invasion"};
    m_link.clear();
    if (!ToLower(m_task->DeepLink).starts_with(kAction)) return true;
    const List<std::string> parts = Split(std::string_view(m_task->DeepLink).substr(kAction.size()), '/');
    if (kOfFactions.Contains(parts[0]) && !AllianceManager::IsInFaction()) return true; // it is explained instead
    m_link = m_task->DeepLink;
    if (parts[0] == "tournament" && !m_task->DeepLinkTournamentID.empty()) m_link += "/" + m_task->DeepLinkTournamentID;
    if (parts[0].starts_with("store")) m_link += "/false/false";
    return IsPlaceOpen(parts);
}

static std::string NameOfItem(const std::string& id)
{
    if (id.find("TP_Color_") != id.npos) return ZQXLocalization::Get("!!" + ToUpper(id));
    if (const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(id)) return currency->CurrencyName();
    if (const Ptr<TokenData> token = TokenDataManager::Instance().GetData(id)) return ZQXLocalization::Get(token->Name);
    return id;
}

static std::string Explain(RBEPointMethodData& task)
{
    static const List<std::string> kConditions{"win", "battle", "openItem", "expendItem", "obtainItem", "collectStars", "collectLootCrate",
        "addWarscore", "levelSS", "levelAbility", "factionXP", "factionHelp", "playerXP", "Rarity", "Talent"};
    const std::string& condition = task.CompletionCondition;
    if (task.DescDetail.empty() && !kConditions.Contains(condition)) return RBETaskTile_R44::Describe(task);
    const std::string text = ZQXLocalization::Get(task.DescDetail.empty() ? "!!R44_DEFAULTDD_" + ToUpper(condition) : task.DescDetail);
    const bool isItem = condition == "expendItem" || condition == "obtainItem";
    return ReplaceAll(text, "{0}", isItem ? NameOfItem(task.CompletionTypeDisplay1()) : task.CompletionTypeDisplay2());
}

void RBETaskTile_R44::OnTappedTile()
{
    if (!m_task) return;
    if (!m_link.empty()) return DeepLinkManager::Instance()->HandleOnDeepLinkRequested(m_link);
    UIToolTipController::Instance()->Show(
        &taskImage->GetObject(), {.tailDirection = UIToolTipController::TailDirection::AutoUpDown}, Explain(*m_task));
}

// ---- Its picture

void RBETaskTile_R44::ShowPicture()
{
    using namespace ContestPictures;
    const std::string link = GetImageLink(m_task, /*useDefault*/ false);
    Switch(taskItem, false);
    Switch(taskImage, true);
    Switch(taskIconFrame, link.starts_with("UI/WrestlersPortrait/"));
    if (link.starts_with(ITEM_PREFIX)) return ShowItem(link.substr(ITEM_PREFIX.size()));
    if (link.starts_with(TASK_IMAGE_PREFIX) || link.empty()) {
        int kind = int(TaskImageType::BATTLE);
        if (!link.empty()) kind = int(std::strtol(link.c_str() + TASK_IMAGE_PREFIX.size() + 1, nullptr, 10));
        const bool isKnown = kind >= 0 && kind < taskIconSprites.Count();
        Switch(taskImage, isKnown);
        if (isKnown) taskImage->SetSprite(taskIconSprites[size_t(kind)]);
        return;
    }
    if (const Ptr<Sprite> built = ZQXResourceManager::LoadResource<Sprite>(link)) taskImage->SetSprite(built);
    else Load(link, taskImage);
}

void RBETaskTile_R44::ShowItem(const std::string& id)
{
    constexpr std::string_view kPoints = "TP_Color_";
    if (id.starts_with(kPoints)) {
        const std::optional<GemType> color = Parse<GemType>(id.substr(kPoints.size()));
        const Ptr<PosterData> poster = color ? PosterDataManager::Instance().GetColorPoster(*color) : nullptr;
        Switch(taskImage, bool(poster));
        if (poster) ContestPictures::Load(poster->PosterTexture(), taskImage);
        return;
    }
    Switch(taskImage, !taskItem);
    Switch(taskItem, true);
    if (!taskItem) return;
    taskItem->Populate(New<RewardEntry>(id, 1, 0), {.rootScale = 0.75f});
    taskItem->SetAmountText("");
}

// ---- Time

void RBETaskTile_R44::OnFrame()
{
    if (!m_countdown.IsSet() || !m_countdown.TakeNewSecond()) return;
    if (!m_countdown.IsOver()) return Write(timerVal, PlayerInfoScript::BuildSeasonDaysString(m_countdown.SecondsLeft()));
    m_countdown = {};
    Switch(timerGroup, false);
    SetDone(true);
    if (!std::exchange(timeUp, true)) ICMultiplayerEvent::OnForceRefreshRBEInfo();
}
