#include "battle/preparation/CaptchaPopupController.h"

#include "analytics/BattlePace.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/GemNames.h"
#include "battle/session/BattleModeUtil_R58.h"
#include "campaign/QuestData.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

static const ScreenFacts s_facts("captcha_popup", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(CaptchaPopupController)
{
    TEMPLATE("Prefabs/captcha_popup");
    FIELD(pictures).Size(6);
    FIELD(marks).Size(6);
    FIELDS(question)
    BUTTONS(OnClickPicture)
}

// ---- When it is due

// How often a quest was begun, and since when that is counted.
struct BattleCount {
    explicit BattleCount(const QuestData& quest) : key("CaptchaBattles_" + std::string(quest.ID))
    {
        const List<std::string> parts = Split(Preferences::GetText(key), ',');
        if (parts.Count() == 2) {
            battles = ParseNumber<int>(parts[0]);
            since = ParseNumber<int>(parts[1]);
        }
    }
    void Save() const { Preferences::SetText(key, Format("{0},{1}", battles, since)); }

    std::string key;
    int battles = 0, since = 0; // Unix seconds
};

static Ptr<BattleModeConfigData> RulesOfBattle()
{
    return BattleModeConfigDataManager_R58::Instance().GetBattleModeConfig(BattleModeUtil_R58::GetBattleModeSpecific());
}

bool CaptchaPopupController::ShouldVerifyCaptcha(const Ptr<QuestData>& quest)
{
    const Ptr<BattleModeConfigData> rules = quest ? RulesOfBattle() : nullptr;
    return rules && rules->isCaptchaEnable() && rules->IsExceedBattleAmountThreshold(BattleCount(*quest).battles);
}

void CaptchaPopupController::CountBattle(const Ptr<QuestData>& quest)
{
    const Ptr<BattleModeConfigData> rules = quest ? RulesOfBattle() : nullptr;
    if (!rules || !rules->isCaptchaEnable()) return;
    BattleCount count(*quest);
    const int now = TFUtils::EpochTime();
    if (now - count.since > rules->timeResetVerifyCaptcha * 60) {
        count.battles = 0;
        count.since = now;
    }
    ++count.battles;
    count.Save();
}

// ---- The quiz

void CaptchaPopupController::Ask(Callback<> solved)
{
    UIManager::Instance()->QueuePush("captcha_popup", New<ScreenInfo>(ScreenInfo{{"solved", std::move(solved)}}));
}

Routine CaptchaPopupController::PushRoutine(Ptr<ScreenInfo> info)
{
    m_solved = info->Get<Callback<>>("solved");
    m_quest = PlayerInfoScript::State().CurrentActiveQuest;
    BattlePace::Current().botPuzzleShowed = true;
    Shuffle();
    return UIScreen::PushRoutine(info);
}

void CaptchaPopupController::Shuffle()
{
    constexpr GemType kColors[] = {GemType::Black, GemType::Red, GemType::Blue, GemType::Green, GemType::Yellow, GemType::Purple};
    const size_t wanted = size_t(Random::Below(int(std::size(kColors))));
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    const int certain = Random::Below(pictures.Count()); // one at least
    m_isWanted.clear();
    for (int place = 0; place < pictures.Count(); ++place) {
        const bool isWanted = place == certain || Random::Below(3) == 0;
        const size_t other = (wanted + 1 + size_t(Random::Below(int(std::size(kColors)) - 1))) % std::size(kColors);
        m_isWanted.Add(isWanted);
        if (sprites) pictures[size_t(place)]->SetSprite(sprites->GetGemSprite(kColors[isWanted ? wanted : other]));
        Switch(marks[size_t(place)], false);
    }
    Write(question, ZQXLocalization::Fill("!!CAPTCHA_QUESTION", GetGemName(kColors[wanted])));
}

void CaptchaPopupController::OnClickPicture(int place)
{
    if (place < 0 || place >= m_isWanted.Count() || !m_solved) return;
    if (!m_isWanted[size_t(place)]) return Shuffle(); // once more from the start
    Switch(marks[size_t(place)], true);
    for (int i = 0; i < m_isWanted.Count(); ++i)
        if (m_isWanted[size_t(i)] && !marks[size_t(i)]->IsActiveItself()) return;

    if (m_quest) {
        BattleCount count(*m_quest);
        count.battles = 0;
        count.Save();
    }
    BattlePace::Current().botPuzzleSolved = true;
    const Callback<> solved = std::exchange(m_solved, nullptr);
    Back();
    solved();
}
