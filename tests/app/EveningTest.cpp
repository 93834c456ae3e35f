// Plays the game by orders from standard input: tools/evening.
#include "app/home/MainMenuStackRoot.h"
#include "core/InputLock.h"
#include "core/Language.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/render/Screen.h"
#include "engine/scene/Find.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "engine/system/Services.h"
#include "engine/ui/Control.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "localserver/Answers.h"
#include "localserver/Factions.h"
#include "localserver/RunningWeeks.h"
#include "localserver/SampleContent.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/Purse.h"
#include "tests/support/SharedClock.h"
#include "tests/support/ShownParts.h"
#include "tutorial/GuidedTargets.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/NewbieModularFTUEData.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialObject.h"
#include "tutorial/TutorialState.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/ScreenCheck.h"
#include "ui/stack/UIManager.h"

#include <cstdio>
#include <cstdlib>
#include <ctime>
#include <deque>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <iterator>
#include <set>
#include <sstream>

// From the upper left corner of the picture.
static Vector2 PlaceOf(const SceneObject& object)
{
    const Rect box = object.GetRectTransform().GetRect();
    const Vector2 point = ToScreenPoint(object, {box.x + box.width / 2, box.y + box.height / 2, 0});
    return {point.x, Screen::Size().y - point.y};
}

static bool IsInPicture(Vector2 place) { return Rect(0, 0, Screen::Size().x, Screen::Size().y).Contains(place); }

class Evening : public testing::Test, public Game, public HomeControls {
public:
    Evening()
    {
        const Value fresh = SampleContent().NewPlayer();
        for (const char* key : {"calendar", "contests_since", "last_visit"}) // which tests do without
            if (const Value* const kept = fresh.Find(key)) server.Change({{key, *kept}});
            else server.Change([&](Value& player) { player.Map().Remove(key); });
    }
    ~Evening() override
    {
        Device::Facts().language = SystemLanguage::English;
        Language::Restart();
    }

    // False at the end.
    bool Do(const std::string& line)
    {
        const size_t space = line.find(' ');
        const std::string order = line.substr(0, space), what = space == line.npos ? "" : line.substr(space + 1);
        if (order == "quit") return false;
        if (order == "start") Begin(what);
        else if (order == "end") End();
        else if (order == "kill") Kill();
        else if (order == "server") server.Restart();
        else if (order == "obey") Obey();
        else if (order == "beginner") server.Change(SampleContent().NewBeginner().Map());
        else if (order == "ahead" || order == "near") {
            App::SetPaused(true); // as a computer that sleeps with the game in front
            if (order == "near") GoNear(what);
            else GoAhead(what);
            App::SetPaused(false);
        } else if (order == "wait") Seconds(std::atof(what.c_str()));
        else if (order == "until")
            std::cout << (Until([&] { return FindObject(what) || TopScreen() == what; }, 60) ? "" : what + " never comes.\n");
        else if (order == "press") Press(what), Seconds(1);
        else if (order == "drag") Drag(what);
        else if (order == "twice") TapTwice(what);
        else if (order == "back") GoBack();
        else if (order == "home") GoHome();
        else if (order == "type") Input::Type(what), Frames(2);
        else if (order == "battle") server.NextBattle(what);
        else if (order == "play") WaitForBattle(), PlayMatch();
        else if (order == "lose" || order == "cut") LoseAnswers(what, order == "lose" ? Fault::NoReply : Fault::Cut);
        else if (order == "tap") Press(what);
        else if (order == "purse") std::cout << "purse: " << DifferencesInPurse(server.Player()) << "\n";
        else if (order == "picture") Screen::Save(what);
        else if (order == "size") Resize(what);
        else if (order == "buttons") PrintButtons();
        else if (order == "texts") PrintTexts();
        else if (order == "check") Print(FindScreenFaults());
        else if (order == "tour") Tour(what);
        else if (order == "where") PrintPlace();
        else if (order == "complaints") Print(server.Complaints());
        else if (order == "player") std::cout << Json::Write(what.empty() ? server.Player() : server.Player()[what]) << "\n";
        else if (order == "set") server.Change({{what.substr(0, what.find(' ')), Json::Parse(what.substr(what.find(' ') + 1))}});
        else if (order == "keep") Keep(what);
        else if (order == "take") Take(what);
        else if (order == "echo") std::cout << what << "\n";
        else if (order == "sleep") Sleep(what);
        else if (order == "walk") Walk(what);
        else if (!order.empty() && !DoToSurroundings(order, what)) std::cout << "There is no order '" << order << "'.\n";
        return true;
    }

private:
    // What happens around the game: server, network, clock, phone.
    bool DoToSurroundings(const std::string& order, const std::string& what)
    {
        std::istringstream words(what);
        std::string path;
        int number = 0, times = 2;
        words >> path >> number >> times;
        if (order == "fail") server.Fail(path, Fault::WithStatus(number), times);
        else if (order == "late") server.Fail(path, Fault::After(number), times);
        else if (order == "heal") server.Heal();
        else if (order == "clock") m_clock.SetDeviceAhead(std::atof(what.c_str()));
        else if (order == "frames") Frames(std::atoi(what.c_str()));
        else if (order == "link") Device::OpenLink(what), Seconds(1);
        else if (order == "notes") PrintNotes();
        else if (order == "phone") ChangePhone(what);
        else if (order == "out") server.Let(PutOut);
        else if (order == "payments") SetPayments(what);
        else return false;
        return true;
    }

    static void SetPayments(const std::string& what)
    {
        PurchaseStore& store = Services::Get().purchases;
        store.asksSomebody = what == "ask";
        store.result = what == "cancel" ? PurchaseResult::Canceled : what == "fail" ? PurchaseResult::Failure : PurchaseResult::Succeeded;
        if (what == "agree") store.AgreeToAll();
    }

    // Beside errors, which end up in the test's own report, too.
    static void Hear(const LogEntry& entry, void*)
    {
        if (entry.severity >= Severity::Warning) std::cout << std::string(entry.text).substr(0, 300) + "\n";
    }

    void Begin(const std::string& language)
    {
        End();
        Device::Facts().language = language == "de" ? SystemLanguage::German : SystemLanguage::English;
        Language::Restart();
        SceneManager::Load("SpindleStartUpScene");
        Frames(5);
        m_isRunning = true;
        const auto isReady = [] { return MainMenuStackRoot::isTop() || TopScreen() == "spindleStartUp_checkNewPlayer_r49"; };
        std::cout << (Until(isReady, 60) ? "" : "The game does not start.\n");
        Seconds(3);
    }
    void End()
    {
        if (std::exchange(m_isRunning, false)) QuitGame(), App::Prepare();
    }

    static void Obey()
    {
        TutorialController& lessons = *TutorialController::Instance();
        Until([&] { return !lessons.IsAnyTutorialActive() || lessons.DisplayedState(); }, 25);
        const Ptr<TutorialState> state = lessons.DisplayedState();
        if (!state && ObeyFirstSteps()) return;
        std::cout << "lesson: " << (state ? state->ID : "none") << "\n";
        if (!state) return;
        Seconds(0.8);
        if (state->UseFullScreenCollider()) Press("Collider");
        else Press(state->ObjectList[0]->GetObject().GetPath());
        Seconds(1);
    }
    static bool ObeyFirstSteps()
    {
        using Guide = NewbieModularFTUEController;
        if (!Guide::Instance() || Guide::IsModularFTUECompleted()) return false;
        const Guide& guide = *Guide::Instance();
        if (!Until([&] { return guide.currentModularFTUEState == Guide::ModularFTUEState::EXIT; }, 10)) return false;
        const NewbieModularFTUEData& row = *guide.currentNewbieModularFTUEData;
        std::cout << "first steps: " << guide.currentNewbieModularFTUEStep << "\n";
        const Ref<SceneObject> target = FindGuidedTarget(row.ExitParam);
        if (row.ExitCondition == ModularFTUEAction::onTap) Press("Collider");
        else if (target) Press(target->GetPath());
        Seconds(1);
        return true;
    }
    // As a device whose battery is empty, with the server if it runs inside it.
    void Kill()
    {
        const std::string kept = DataFolder().string() + "-killed";
        const Value player = server.Player();
        Files::DeleteFolder(kept);
        std::filesystem::copy(DataFolder(), kept, std::filesystem::copy_options::recursive);
        QuitGame();
        Files::DeleteFolder(DataFolder().string());
        std::filesystem::copy(kept, DataFolder(), std::filesystem::copy_options::recursive);
        Files::DeleteFolder(kept);
        BeginDevice();
        server.Change([&](Value& now) { now.Map() = player.Map(); });
        server.Restart();
    }
    void BeginDevice()
    {
        const std::string folder = DataFolder();
        Files::SetDataFolder(folder + "/none"); // what is remembered of the files is forgotten
        (void)Preferences::Has("");
        (void)Credentials::Get("");
        Files::SetDataFolder(folder);
        App::Prepare();
        m_isRunning = false;
    }

    static void GoHome()
    {
        for (int calm = 0, tries = 0; calm < 4 && tries < 30; ++tries, Seconds(0.5))
            if (IsHomeFree()) ++calm;
            else calm = 0, GoBack();
    }
    // An offer or a question may lie above it.
    static bool IsHomeFree()
    {
        return TopScreen() == "frontEnd_main_menu_root" &&
               std::ranges::any_of(FindButtons(), [](const auto& button) { return PathOf(button).starts_with("/MainMenuController/"); });
    }

    // "FactionWars.EndTime 10": ten seconds before it.
    void GoNear(const std::string& what)
    {
        const size_t space = what.find(' ');
        m_clock.GoNear(what.substr(0, space), std::atof(what.substr(space + 1).c_str()));
    }

    void GoAhead(const std::string& what)
    {
        m_clock.GoAhead(!what.empty() && std::isalpha(what[0]) ? RunningWeeks::HoursUntil(what) : std::atof(what.c_str()));
    }
    // Put away, as a phone is. After more than ten minutes the game starts anew, which is waited for.
    void Sleep(const std::string& what)
    {
        App::SetFocused(false);
        App::SetPaused(true);
        if (what.find(' ') != what.npos) GoNear(what);
        else GoAhead(what);
        App::SetPaused(false);
        App::SetFocused(true);
        // Other news may lie above the one that the game starts again, and the calendar above the home.
        const std::string ok = "Modal/Panel/Buttons/Ok", away = ZQXLocalization::Get("!!R26_APP_REFRESH_TIME_TITLE");
        for (bool isTold = false; !isTold; Press(ok), Seconds(2)) {
            if (!Until([&] { return IsShown(ok); }, 8)) return;
            Seconds(1);
            isTold = TextAt("Modal/Panel/Title") == away;
        }
        const auto isBack = [] { return UIManager::Instance() && UIManager::Instance()->TopScreen(); };
        std::cout << (Until(isBack, 60) ? "" : "The game does not start again.\n");
        Seconds(3);
    }
    static void PrintNotes()
    {
        App::SetPaused(true); // they are worked out when he leaves
        for (const auto& note : Services::Get().notifications.scheduled) std::cout << note.due.ToText() << " " << note.text << "\n";
        App::SetPaused(false);
    }
    // "WAYS FILE [PICTURES]": what each page shows. A way is a line: its name and the presses from the home on, with "|" between them.
    void Walk(const std::string& what)
    {
        std::istringstream words(what);
        std::string ways, file, pictures;
        words >> ways >> file >> pictures;
        std::ifstream in(ways);
        std::ofstream out(file);
        for (std::string line; std::getline(in, line);) {
            std::istringstream steps(line);
            std::string name, missing;
            std::getline(steps, name, '|');
            GoHome();
            if (TopScreen() != "frontEnd_main_menu_root") Begin("");
            for (std::string step; missing.empty() && std::getline(steps, step, '|');)
                if (FindObject(step) && FindObject(step)->IsActive()) Press(step), Seconds(1.5);
                else missing = step;
            out << "# " << name << (missing.empty() ? "" : ": there is no " + missing) << "\n";
            if (!missing.empty()) continue;
            for (const std::string& part : ShownParts()) out << part << "\n";
            if (!pictures.empty()) Screen::Save(pictures + "/" + name + ".png");
        }
        GoHome();
    }

    static void Drag(const std::string& points)
    {
        Vector2 from, to;
        if (std::sscanf(points.c_str(), "%f,%f,%f,%f", &from.x, &from.y, &to.x, &to.y) < 4) to = from;
        const float height = Screen::Size().y;
        Input::TouchDown(0, {from.x, height - from.y});
        Frames(1);
        for (int step = 1; step < 8; step++, Frames(1)) {
            const Vector2 point = Lerp(from, to, float(step) / 8);
            Input::TouchMove(0, {point.x, height - point.y});
        }
        Input::TouchUp(0, {to.x, height - to.y});
        Seconds(1);
    }

    // As quickly as a finger can, whether or not the second one is heard. It may come down elsewhere.
    static void TapTwice(const std::string& points)
    {
        Vector2 places[2];
        if (std::sscanf(points.c_str(), "%f,%f,%f,%f", &places[0].x, &places[0].y, &places[1].x, &places[1].y) < 4) places[1] = places[0];
        for (Vector2 place : places) {
            place.y = Screen::Size().y - place.y;
            Input::TouchDown(0, place);
            Frames(4);
            Input::TouchUp(0, place);
            Frames(8);
        }
        Seconds(1);
    }

    static void Resize(const std::string& size)
    {
        int width = 540, height = 960;
        std::sscanf(size.c_str(), "%dx%d", &width, &height);
        App::SetSize(width, height);
        Frames(3);
    }

    static void Print(const std::vector<std::string>& lines)
    {
        for (const std::string& line : lines) std::cout << line << "\n";
    }

    // Presses each button once that is found within some presses from the home, and prints what is wrong with the pages behind them.
    // Buttons of the same name on one page, as in a list, are one. With a folder it keeps a picture of each page, and of each with faults.
    void Tour(const std::string& folder)
    {
        constexpr size_t kLongestWay = 4;
        std::set<std::string> pages, buttons, faults;
        std::deque<std::vector<std::string>> ways{{}};
        std::vector<std::string> last;
        const std::string language = Device::Facts().language == SystemLanguage::German ? "de" : "";
        for (std::string before; !ways.empty(); last = ways.front(), ways.pop_front()) {
            if (TopScreen().empty()) Begin(language); // out of a match, which does not rest
            if (!IsBeside(last, ways.front(), before)) {
                GoHome();
                if (TopScreen() != "frontEnd_main_menu_root") Begin(language);
                for (size_t i = 0; i + 1 < ways.front().size(); i++)
                    if (FindObject(ways.front()[i])) Press(ways.front()[i]), Seconds(1.5);
            }
            before = TopScreen();
            if (!ways.front().empty() && FindObject(ways.front().back())) Press(ways.front().back()), Seconds(1.5);
            const std::string top = TopScreen(), page = top.empty() ? "battle" : top;
            if (pages.insert(page).second && !folder.empty()) Screen::Save(folder + "/" + page + ".png");
            if (!FindScreenFaults().empty()) LetRest();
            const size_t known = faults.size();
            for (const std::string& fault : FindScreenFaults())
                if (faults.insert(WithoutNumbers(fault)).second) std::cout << page << ": " << fault << std::endl;
            if (faults.size() > known && !folder.empty())
                Screen::Save(folder + "/fault-" + std::to_string(known + 1) + "-" + page + ".png");
            if (ways.front().size() == kLongestWay) continue;
            for (const Ref<Control>& control : FindButtons()) {
                const std::string button = PathOf(control);
                if (!buttons.insert(page + WithoutNumbers(button)).second) continue;
                ways.push_back(ways.front());
                ways.back().push_back(button);
            }
        }
        std::cout << pages.size() << " pages" << std::endl;
    }
    // The page may still move, and a note lies across the top for some seconds.
    static void LetRest()
    {
        Seconds(1.5);
        if (!ToastController::HasInstance() || !ToastController::Instance()->IsShowing()) return;
        Until([] { return !ToastController::Instance()->IsShowing(); }, 10);
        Seconds(0.5);
    }
    // Whether a step back is enough for the next way, which differs in its last button only.
    static bool IsBeside(const std::vector<std::string>& last, const std::vector<std::string>& next, const std::string& before)
    {
        if (next.empty() || last.size() != next.size() || !std::equal(last.begin(), std::prev(last.end()), next.begin())) return false;
        if (TopScreen() != before && TopScreen() != "frontEnd_main_menu_root") GoBack(), Seconds(1); // there it would ask to quit
        return TopScreen() == before && std::ranges::any_of(FindButtons(), [&](const auto& found) { return PathOf(found) == next.back(); });
    }
    static std::string WithoutNumbers(std::string path)
    {
        std::erase_if(path, [](char letter) { return std::isdigit(static_cast<unsigned char>(letter)); });
        return path;
    }

    static std::string PathOf(const Ref<Control>& control) { return control->GetObject().GetPath(); }
    // Those that a finger can reach.
    static List<Ref<Control>> FindButtons()
    {
        List<Ref<Control>> buttons;
        for (const Ref<Control>& control : FindEvery<Control>()) {
            const Vector2 place = PlaceOf(control->GetObject());
            if (!control->IsComponentRunning() || !IsInPicture(place)) continue;
            const RayHit hit = EventSystem::Current().RayCast({place.x, Screen::Size().y - place.y});
            if (hit.object && hit.object->GetComponentAbove<Control>().get() == control.get()) buttons.Add(control);
        }
        return buttons;
    }
    static void PrintButtons()
    {
        for (const Ref<Control>& button : FindButtons()) {
            const Vector2 place = PlaceOf(button->GetObject());
            std::string label;
            for (const Ref<Text>& text : button->GetObject().GetComponentsBelow<Text>()) label += text->GetText().substr(0, 30) + "|";
            std::cout << int(place.x) << "," << int(place.y) << " " << PathOf(button) << " " << label.substr(0, 80) << "\n";
        }
    }
    static void PrintTexts()
    {
        for (const Ref<Text>& text : FindEvery<Text>())
            if (const Vector2 place = PlaceOf(text->GetObject()); IsInPicture(place))
                std::cout << int(place.x) << "," << int(place.y) << " " << text->GetText() << "\n";
    }
    // "path/ 2": of the next two requests there, or of one, with their one repetition.
    void LoseAnswers(const std::string& what, Fault fault)
    {
        const size_t end = what.find(' ');
        server.Fail(what.substr(0, end), fault, end == what.npos ? 2 : std::atoi(what.c_str() + end));
    }
    static void PrintPlace()
    {
        for (const Ref<UIScreen>& screen : UIManager::Instance()->GetAllScreens()) std::cout << screen->m_PrefabShortName << " < ";
        std::cout << (InputLock::IsLocked() ? "locked, " : "") << TFUtils::ServerTimeUtc().ToText() << "\n";
    }

    // Player, device and time, so that an evening can be played on by another build.
    static std::filesystem::path DataFolder() { return std::filesystem::path(Files::PersistentFolder()).parent_path(); }
    void Keep(const std::string& folder)
    {
        End();
        Files::DeleteFolder(folder);
        std::filesystem::create_directories(folder);
        std::filesystem::copy(DataFolder(), folder + "/device", std::filesystem::copy_options::recursive);
        Files::Write(folder + "/player.json", Json::Write(server.Player()));
        Files::Write(folder + "/time", std::to_string(Clock::DeviceMicroseconds()));
    }
    void Take(const std::string& kept)
    {
        QuitGame();
        constexpr auto kReplace = std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing;
        std::filesystem::copy(kept + "/device", DataFolder(), kReplace);
        server.WriteSettings(Files::TemporaryFolder() + "/settings");
        BeginDevice();
        server.Change([&](Value& player) {
            player.Map().clear(); // of the one before nothing stays
            for (const auto& [key, value] : Json::Parse(Files::Read(kept + "/player.json")).Map()) player.Set(key, value);
        });
        const std::string time = Files::Read(kept + "/time");
        m_clock.Set(std::atoll(time.c_str()));
        server.Restart();                                 // what was written in another time is none of his
        Random::Seed(uint64_t(std::atoll(time.c_str()))); // or the server would give out ids that he has already
    }
    // Another phone: an empty one, or that of this name as it was laid aside. The server's player stays.
    void ChangePhone(const std::string& name)
    {
        End();
        const std::string folder = DataFolder().string(), other = folder + "-phone-" + name;
        QuitGame();
        const std::string kept = folder + "-phone-" + std::exchange(m_phone, name);
        Files::DeleteFolder(kept);
        std::filesystem::rename(folder, kept);
        if (std::filesystem::exists(other)) std::filesystem::rename(other, folder);
        else std::filesystem::create_directories(folder);
        server.WriteSettings(Files::TemporaryFolder() + "/settings");
        BeginDevice();
    }

    const SharedClock m_clock;
    std::string m_phone = "first";
    bool m_isRunning = false;
    const LogSubscription m_subscription{Hear, nullptr};
};

TEST_F(Evening, SLOW_IsPlayedByOrders)
{
    if (!std::getenv("EVENING")) GTEST_SKIP() << "tools/evening plays it";
    Adverts::filmLength = 5;
    for (std::string line; std::getline(std::cin, line); std::cout.flush()) {
        try {
            if (!Do(line)) return;
        } catch (const std::exception& error) {
            std::cout << line << ": " << error.what() << "\n";
            App::SetPaused(false); // a mistyped date leaves nobody asleep
            App::SetFocused(true);
        }
    }
}
