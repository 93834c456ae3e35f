#include "app/profile/PlayerInfoScript.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/LoadingAnimPanelController.h"
#include "battle/hud/BattlePauseController.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "core/InputLock.h"
#include "core/Language.h"
#include "engine/core/Format.h"
#include "engine/core/Log.h"
#include "engine/core/Random.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/input/InputModule.h"
#include "engine/scene/Find.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "localserver/SampleContent.h"
#include "tests/app/HastyPlayer.h"
#include "tests/app/StartFixture.h"
#include "tests/support/Holdings.h"
#include "tests/support/Legibility.h"
#include "tests/support/Picture.h"
#include "tests/support/Purse.h"
#include "ui/stack/UIManager.h"

#include <algorithm>
#include <cstdlib>
#include <ctime>
#include <set>
#include <span>
#include <vector>

// A hasty player, servers that come and go, and a patient look at what is left of the game now and then.
class HastyWalk : public StartTest, public testing::WithParamInterface<int> {
public:
    HastyWalk() { Device::Facts().language = SystemLanguage::English; }
    ~HastyWalk() override
    {
        Device::Facts().language = SystemLanguage::English;
        Language::Restart();
    }

    enum class Servers { Stay, ComeAndGo };
    // Everything else follows from the seed.
    void Play(int seed, int rounds, int secondsOfHaste, Servers servers)
    {
        SCOPED_TRACE("seed " + std::to_string(seed));
        Random::Seed(uint64_t(seed));
        ChoosePlayer(seed);
        const int framesAtOnce = seed % 2 ? 1 : 5;
        Clock::StepBy(framesAtOnce / 60.0);
        player = HastyPlayer(framesAtOnce);
        Begin();
        for (int round = 0; round < rounds; round++) {
            SCOPED_TRACE("round " + std::to_string(round));
            for (const double end = Clock::Real() + secondsOfHaste; Clock::Real() < end;) {
                player.Act();
                LookAtTexts();
                if (servers == Servers::ComeAndGo) Disturb();
                if (App::IsQuitting()) StartAgain();
            }
            Calm();
            const bool isHome = FindsHome();
            if (!isHome) KeepPicture("hasty-" + std::to_string(seed));
            ASSERT_TRUE(isHome) << DescribeScreen();
            CheckHome();
            ReportErrors();
        }
    }

private:
    void ChoosePlayer(int seed)
    {
        const SampleContent content;
        if (seed % 4 == 0) {
            const Value beginner = content.NewBeginner();
            server.Change(beginner.Map());
        }
        if (seed % 4 == 1)
            server.Change([](Value& player) {
                for (const auto& [id, amount] : player["currencies"].Map()) player["currencies"].Set(id, 1'000'000'000);
            });
        if (seed % 4 >= 2) {
            const Value won = ValueMap{}, quests = content.Table("Quest");
            const int count = Random::Below(int(quests.size()));
            for (int i = 0; i < count; i++) won.Set(quests[size_t(i)]["QuestID"].Text(), 1 + Random::Below(3));
            server.Change({{"quests", won}});
        }
        Device::Facts().language = seed / 4 % 2 ? SystemLanguage::German : SystemLanguage::English;
        Language::Restart();
    }

    // What happens to a player who plays on a bus.
    void Disturb()
    {
        if (Random::Below(100) == 0) {
            const Fault faults[] = {Fault::NoReply, Fault::NoReply, Fault::Closed, Fault::Closed, Fault::Cut, Fault::After(100),
                Fault::After(100), Fault::After(2000), Fault::WithStatus(500), Fault::WithStatus(401)};
            server.Fail("", faults[Random::Below(int(std::size(faults)))], 1 + Random::Below(6));
        }
        if (Random::Below(60) == 0) server.NextBattle(Random::Below(3) ? R"({"health": [100, 5]})" : R"({"health": [5, 100]})");
        if (Random::Below(150) == 0) server.DropSockets();
        if (Random::Below(400) == 0) {
            LogInfo("The server is away for a while");
            server.ShutDown();
            for (const double end = Clock::Real() + Random::Below(30); Clock::Real() < end;) player.Act();
            server.Restart();
        }
        if (Random::Below(800) == 0) StartAgain();
    }
    void StartAgain()
    {
        LogInfo("The game is started again");
        BeginAgain();
    }

    void Calm()
    {
        player.Rest();
        server.Heal();
        App::SetSize(540, 960);
    }

    // With fingers alone, and without haste.
    bool FindsHome()
    {
        LogInfo("The player wants to go home");
        const double start = Clock::Real();
        for (; Clock::Real() < start + 1200; player.Pass(60)) {
            if (App::IsQuitting()) StartAgain();
            if (IsAtRest()) {
                player.Pass(480); // what was under way comes in, and the home asks its questions
                if (IsAtRest()) return true;
            }
            if (LKGame_R50::HasInstance() && !LKGame_R50::Instance()->isMatchOver && !IsAsked()) {
                PlayTheMatch(Clock::Real() > start + 600);
            } else if (const Ref<SceneObject> name = IsAsked() ? FindObject("Input/First") : nullptr; name && name->IsActive()) {
                Press("Input/First");
                player.Pass(5);
                Input::Type("Gwenda");
                player.Pass(5);
                PressIfThere(FindObject("Buttons/No") ? "Buttons/No" : "Buttons/Ok"); // a letter, or a name that he has to give
            } else if (IsAsked()) {
                PressIfThere(!FindObject("Buttons/No") ? "Buttons/Ok" : Random::Below(4) ? "Buttons/No" : "Buttons/Yes"); // stay? leave?
            } else if (Random::Below(3)) {
                player.PressBack();
            } else {
                player.PressSomething();
            }
        }
        return false;
    }
    // The first match offers no play by itself, but the server plays it, too. A boss may take longer than anybody's patience.
    void PlayTheMatch(bool givesUp)
    {
        BattleConnectionManager_R50& session = *BattleConnectionManager_R50::Instance();
        const bool isPaused = BattlePauseController::PauseMenuOpen;
        if (givesUp && isPaused) return PressIfThere("Buttons/GiveUp");
        if (givesUp || UIManager::Instance()->TopScreen() || isPaused) return player.PressBack();
        if (LKGame_R50::tutorialPause) return void(player.PressSomething()); // the referee explains, and waits for a tap
        LKGame_R50::Instance()->isAutoPlay = true;
        if (session.MayPlayForUser() && session.isFinishedProcessAllAction)
            session.SendEventMessage(UserActions::UseAutoPlay, std::string());
        player.Pass(300);
    }
    static bool IsAtRest() { return IsAtHome() && !IsAsked() && UIManager::Instance()->IsIdle(); }
    void PressIfThere(const char* path)
    {
        if (!FindObject(path) || EventSystem::Current().GetModule().IsLocked()) return;
        LogInfo("The player presses " + std::string(path));
        Press(path);
    }

    std::string DescribeScreen()
    {
        std::string text = "screens:";
        if (UIManager::HasInstance())
            for (const Ref<UIScreen>& screen : UIManager::Instance()->GetAllScreens()) text += " " + screen->m_PrefabShortName;
        if (UIManager::HasInstance() && !UIManager::Instance()->IsIdle()) text += "; screens are changing";
        const Ref<ICWaitIndicator> ring = ICWaitIndicator::Instance();
        if (const Ref<LKGame_R50> match = LKGame_R50::HasInstance() ? LKGame_R50::Instance() : nullptr) {
            const BattleConnectionManager_R50& session = *BattleConnectionManager_R50::Instance();
            text +=
                Format(" match over {0}, plays by itself {1}, running {2}, steps done {3}, waiting frames {4}, connected {5}, state {6}",
                    match->isMatchOver, match->isAutoPlay, session.IsBattleRunning(), session.isFinishedProcessAllAction,
                    session.GetQueueReceiveActions(), session.IsConnectedToServer(), NameOf(session.battleState));
        }
        return text + "; popup '" + PopupBody() + "'; input locks " + std::to_string(InputLock::lockInputCount()) +
               (ring && ring->Shown() ? "; the ring turns" : "");
    }

    void LookAtTexts()
    {
        static std::set<std::string> told;
        const Ref<LoadingAnimPanelController> cover = LoadingAnimPanelController::Instance();
        if (Random::Below(10) || !cover || cover->Showing()) return;
        const std::vector<std::string> before = FindIllegibleTexts();
        if (before.empty()) return;
        Frames(2); // in their first frame labels still hold their keys
        for (const std::string& fault : FindIllegibleTexts())
            if (fault.find("placeholder") != fault.npos && std::ranges::count(before, fault) && told.insert(fault).second) {
                ADD_FAILURE() << fault << ", " << DescribeScreen();
                LogWarning(fault);
                KeepPicture("text-" + std::to_string(told.size()));
            }
    }

    std::string FindWrongBalance()
    {
        if (!PlayerInfoScript::Instance()->isDoneNewbieTutorial) return ""; // until the first steps end, the game pays on its own
        server.Settle();
        return DifferencesInPurse(server.Player());
    }

    void CheckHome()
    {
        Until([&] { return FindWrongBalance().empty(); }, 30); // after lost answers the game asks until it knows
        EXPECT_EQ(FindWrongBalance(), "") << "on the screen / on the server";
        EXPECT_EQ(UIManager::Instance()->ScreenCount(), 1) << DescribeScreen();
        for (const std::string& complaint : server.Complaints())
            if (m_complaints.insert(complaint).second) ADD_FAILURE() << "The server complains: " << complaint;
        Holdings().Print("at home");
    }

    HastyPlayer player;
    std::set<std::string> m_complaints;
};

TEST_P(HastyWalk, AlwaysFindsAWayHome) { Play(GetParam(), 1, 20, Servers::Stay); }
INSTANTIATE_TEST_SUITE_P(Seeds, HastyWalk, testing::Values(1, 2, 3, 6));

// tools/hasty plays this again and again.
using LongHastyWalk = HastyWalk;
TEST_P(LongHastyWalk, SLOW_WhileServersComeAndGo)
{
    const char* const rounds = std::getenv("HASTY_ROUNDS");
    Play(GetParam(), rounds ? std::atoi(rounds) : 2, 60, Servers::ComeAndGo);
    if (!rounds) return;
    for (const auto& [place, count] : HastyPlayer::Pressed()) std::printf("pressed %d times: %s\n", count, place.c_str());
}
static int FirstSeed() { return std::getenv("HASTY_SEED") ? std::atoi(std::getenv("HASTY_SEED")) : 1; }
INSTANTIATE_TEST_SUITE_P(Seeds, LongHastyWalk, testing::Values(FirstSeed()));

// The same evening again and again, each ended in its midst. After ten the game has made all that it keeps for later, and the
// server remembers as many answers as it ever does.
using HastyEvenings = StartTest;
TEST_F(HastyEvenings, SLOW_LeaveNothingInMemory)
{
    Clock::StepBy(5 / 60.0);
    std::vector<long> kilobytes; // at home, before it is played
    for (int evening = 0; evening < 17; evening++) {
        BeginAgain();
        ASSERT_TRUE(ReachesHome());
        Seconds(1);
        kilobytes.push_back(Holdings().kilobytes);
        Random::Seed(1);
        HastyPlayer::Pressed().clear();
        HastyPlayer player(5);
        for (const double end = Clock::Real() + 5; Clock::Real() < end && !App::IsQuitting();) player.Act();
        player.Rest();
        ReportErrors();
    }
    const std::span all(kilobytes);
    EXPECT_LE(std::ranges::min(all.last(3)), std::ranges::min(all.subspan(10, 3)) + 1024) << testing::PrintToString(kilobytes);
}
