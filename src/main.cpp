#include "app/home/MainMenuController.h"
#include "app/startup/LoadingAnimPanelController.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "data/LocalizationData.h"
#include "engine/core/Log.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/input/Press.h"
#include "engine/render/Screen.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Template.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Layout.h"
#include "net/SQSettings.h"
#include "ui/stack/ScreenCheck.h"
#include "ui/stack/UIScreen.h"
#include "ui/stack/UITemplates.h"

#include <cstdio>
#include <cstdlib>
#include <iostream>
#include <optional>
#include <stdexcept>
#if __has_feature(address_sanitizer)
#include <sanitizer/lsan_interface.h>
// SDL asks the desktop through this library, which keeps a block for good.
extern "C" const char* __lsan_default_suppressions() { return "leak:libdbus"; }
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
#endif

static const double kLongestWait = 120; // s, for --until

static const char kHelp[] = R"(Usage: play [options] [larkspur://address]
  --headless           without a window
  --size WIDTHxHEIGHT  of the picture, 540x960 otherwise
  --beginner           plays as somebody who has never played before, and keeps nothing
  --draft              plays what ./test has built, without a build of its own; it runs slower
  --battle JSON        sets up the next battle: '{"marker": 21}' pins with the next blow, '{"health": [100, 1]}' nearly wins
                       (all keys: localserver/battle/BattleSetup.h)
  --ahead HOURS        has the server's clock so far ahead, to see what comes later in the week, and keeps nothing
  --server [PORT]      runs the local game server alone
  --data FOLDER        keeps the player's data there
  --settings FOLDER    settings in it replace those that the game ships
  --scene NAME         starts with this scene
  --times              prints when each phase of the start has ended, and how long it took
  --verbose            prints what the game notes, beside its warnings and errors
  --template PATH      shows a template alone, such as Prefabs/UI_SimplePopup or the name of a component class

What follows happens in the order in which it is given. Without a window the game then ends.
  --until NAME         waits until an object of this name or path is there; "frontend" and "battle" are the scenes after the
                       start, "home" is the home screen at rest
  --press NAME         presses an object, 10 s later at most, when it is there and input is not locked
  --drag X,Y,X,Y       moves a finger from one point of the picture to another; 0,0 is its upper left corner
  --frames N           lets so many frames pass
  --screenshot FILE    writes a PNG of the picture
  --check              prints which texts are cut off, small or pale, and which buttons a finger would miss
)";

namespace {

// What the command line wants done while the game runs.
struct Order {
    std::string option, value;
    int frames = 0; // it has taken so far
    double end = 0;
    std::optional<Press> press = {};
};
List<Order> orders;
bool endsAfterOrders;

bool IsHomeAtRest()
{
    const Ref<LoadingAnimPanelController> cover = LoadingAnimPanelController::Instance();
    if (cover && cover->Showing()) return false;
    return MainMenuController::IsOnTop() && MainMenuController::Instance() && MainMenuController::Instance()->IsHomeReady();
}

// The loading screen brings scenes in beside itself, and stays the active one.
bool HasScene(std::string_view name)
{
    return std::ranges::any_of(SceneManager::Loaded(), [name](const Scene* scene) { return scene->GetName().ends_with(name); });
}

bool IsThere(const std::string& name)
{
    if (name == "frontend") return HasScene("FrontEndScene");
    if (name == "battle") return HasScene("BattleScene_R50");
    if (name == "home") return IsHomeAtRest();
    return bool(FindObject(name));
}

bool Drag(const Order& order)
{
    constexpr int kFrames = 8;
    Vector2 from, to;
    if (std::sscanf(order.value.c_str(), "%f,%f,%f,%f", &from.x, &from.y, &to.x, &to.y) != 4) throw std::runtime_error("it wants X,Y,X,Y");
    const auto point = [&](int frame) {
        const Vector2 place = Lerp(from, to, float(frame) / kFrames);
        return Vector2(place.x, float(Screen::Height()) - place.y);
    };
    const int frame = order.frames - 1;
    if (frame == 0) Input::TouchDown(0, point(0));
    else if (frame < kFrames) Input::TouchMove(0, point(frame));
    else Input::TouchUp(0, point(kFrames));
    return frame >= kFrames;
}

// False while the order has to wait.
bool Try(Order& order)
{
    if (order.frames++ == 0) order.end = Clock::Real() + kLongestWait;
    if (order.option == "--until") {
        if (IsThere(order.value)) return true;
        if (Clock::Real() > order.end) throw std::runtime_error("it did not come");
        return false;
    }
    if (order.option == "--press") {
        if (!order.press) order.press.emplace(order.value);
        return order.press->Step();
    }
    if (order.option == "--drag") return Drag(order);
    if (order.option == "--frames") return order.frames > std::atoi(order.value.c_str());
    if (order.option == "--check") {
        for (const std::string& fault : FindScreenFaults()) std::cout << fault << '\n';
        return true;
    }
    if (!Screen::Save(order.value)) throw std::runtime_error("no picture was written");
    return true;
}

void RunOrders()
{
    try {
        while (!orders.empty() && Try(orders[0])) orders.RemoveAt(0);
        if (orders.empty() && endsAfterOrders) App::Quit();
    } catch (const std::exception& error) {
        LogError(orders[0].option + " " + orders[0].value + ": " + error.what());
        App::Quit(1);
    }
}
const bool hung = OnStep(FrameStep::EndOfFrame, RunOrders);

}

static void ShowTemplate(const std::string& path)
{
    UITemplates::Initialize({"Prefabs/prefabs_ui.json"});
    Ref<SceneObject> source = Template::Load(path);
    if (!source) throw std::runtime_error("There is no template " + path + ".");
    // The texts of the last game. Before the first one, labels show their keys.
    DataTable& texts = LocalizationDataManager::Table();
    if (SpindleLoadingUtils::IsLocalLocalizationExist()) Guarded(texts.GetName(), [&] { texts.Load(); });
    SceneObject& canvas = SceneObject::MakeUI("Canvas");
    canvas.AddComponent<Canvas>();
    canvas.AddComponent<CanvasRayCaster>();
    auto& scaler = canvas.AddComponent<CanvasScaler>();
    scaler.scaleMode = CanvasScaler::ScaleMode::ScaleWithScreenSize;
    scaler.referenceResolution = {768, 1365};
    const Ref<UIScreen> screen = Instantiate(source, &canvas)->GetComponent<UIScreen>();
    Layout::Update();                                  // labels fit themselves in their first frame
    if (screen) screen->RunIntroWithCallback(nullptr); // out of sight until then
}

static void ReadSize(const char* text, App::Options& options)
{
    if (std::sscanf(text, "%4dx%4d", &options.width, &options.height) == 2 && options.width >= 100 && options.height >= 100) return;
    std::cerr << "--size wants pixels, such as 360x640.\n";
    std::exit(2);
}

namespace {
struct CommandLine {
    App::Options window;
    std::string scene = "SpindleStartUpScene";
    std::string shownTemplate, link;
};
}

// Folders, the log level and the orders take effect at once. A mistake ends the program.
static CommandLine ReadCommandLine(int argc, char** argv)
{
    CommandLine given;
    for (int i = 1; i < argc; i++) {
        const std::string option = argv[i];
        auto value = [&] {
            if (++i < argc) return argv[i];
            std::cerr << option << " needs a value.\n";
            std::exit(2);
        };
        if (option == "--headless") given.window.headless = true;
        else if (option == "--size") ReadSize(value(), given.window);
        else if (option == "--data") Files::SetDataFolder(value());
        else if (option == "--settings") Files::SetSettingsFolder(value());
        else if (option == "--scene") given.scene = value();
        else if (option == "--times") continue; // read where the phases end
        else if (option == "--verbose") SetLogLevel(Severity::Info);
        else if (option == "--template") given.shownTemplate = value();
        else if (option == "--until" || option == "--press" || option == "--drag" || option == "--frames" || option == "--screenshot")
            orders.Add({option, value()});
        else if (option == "--check") orders.Add({option, ""});
        else if (!option.starts_with("-")) given.link = option;
        else if (option == "--help") {
            std::cout << kHelp;
            std::exit(0);
        } else {
            std::cerr << "Unknown option " << option << '\n' << kHelp;
            std::exit(2);
        }
    }
    return given;
}

// Throws std::runtime_error, with a text for the user, when there is nothing to show.
static void ShowFirstScene(const CommandLine& given)
{
    if (!given.shownTemplate.empty()) return ShowTemplate(given.shownTemplate);
    if (!SceneManager::CanLoad(given.scene)) throw std::runtime_error("There is no scene " + given.scene + ".");
    SceneManager::Load(given.scene);
}

int main(int argc, char** argv)
{
    App::KeepMemory();
#if __has_feature(address_sanitizer)
    // Scenes and drivers are not taken apart when the game ends, so what is lost is counted while they still stand.
    App::onQuit.Add(__lsan_do_leak_check);
#endif

    SetLogLevel(Severity::Warning);
    const CommandLine given = ReadCommandLine(argc, argv);
    endsAfterOrders = given.window.headless && !orders.empty();
    try {
        App::Start(given.window);
        Device::ReadMachine({argv + 1, argv + argc});
        Device::WatchNetwork(
            [] { return SQSettings::SERVER_DOMAIN_NAME() == "127.0.0.1" || SQSettings::SERVER_DOMAIN_NAME() == "localhost"; });
        App::Prepare();
        ShowFirstScene(given);
    } catch (const std::runtime_error& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
    if (!given.link.empty()) Device::OpenLink(given.link);
    return App::Run();
}
