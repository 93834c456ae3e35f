#include "engine/system/Device.h"

#include "engine/core/Log.h"
#include "engine/core/Post.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "engine/core/Uri.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Frame.h"
#include "engine/system/Preferences.h"
#include "engine/system/Program.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <SDL.h>
#include <sys/utsname.h>
#include <unistd.h>

DESCRIBE(DeviceFacts)
{
    FIELDS(model, name, uniqueId, operatingSystem, language, region, reachability, processor, processorCount, processorMegahertz, memory,
        battery)
    FIELDS(graphicsDevice, graphicsVendor, graphicsVendorId, graphicsDeviceId, graphicsMemory, graphicsShaderLevel, largestTexture,
        dotsPerInch, displaySide)
    FIELDS(appVersion, appBuild, package)
}

Event<std::string> Device::onLink, Device::onAlertButton;
Event<> Device::onAlertCancelled;

static DeviceFacts facts;
static DeviceSettings settings;
static List<std::string> commandLine;

DeviceFacts& Device::Facts() { return facts; }
DeviceSettings& Device::Settings() { return settings; }
int Device::ScreenWidth() { return App::Width(); }
int Device::ScreenHeight() { return App::Height(); }
Rect Device::SafeArea() { return {0, 0, float(App::Width()), float(App::Height())}; }
const List<std::string>& Device::CommandLine() { return commandLine; }

// ---- Facts of this machine

// "de_AT.UTF-8" names language and region.
static void ReadLanguage(std::string_view locale)
{
    // Three characters for each, in the order of SystemLanguage.
    static constexpr std::string_view kCodes =
        "af ar eu be bg ca zh cs da nl en et fo fi fr de el he hu is id it ja ko lv lt no pl pt ro ru sh sk sl es sv th tr uk vi ";
    if (locale.size() < 2 || locale == "POSIX") return;
    std::string code(locale.substr(0, 2));
    for (std::string_view norwegian : {"nb", "nn"})
        if (code == norwegian) code = "no";
    for (std::string_view serboCroatian : {"sr", "hr", "bs"})
        if (code == serboCroatian) code = "sh";
    facts.region = locale.size() >= 5 && locale[2] == '_' ? locale.substr(3, 2) : "";
    size_t place = kCodes.find(code + " ");
    facts.language = place == kCodes.npos ? SystemLanguage::Unknown : SystemLanguage(place / 3);
    if (facts.language == SystemLanguage::Chinese && !facts.region.empty())
        facts.language =
            facts.region == "TW" || facts.region == "HK" ? SystemLanguage::ChineseTraditional : SystemLanguage::ChineseSimplified;
}

// What the kernel says of the first processor, in lines such as "cpu MHz : 2000".
static std::string ProcessorFact(std::string_view name)
{
    std::ifstream file("/proc/cpuinfo");
    for (std::string line; std::getline(file, line);)
        if (line.starts_with(name)) return std::string(Trim(line.substr(line.find(':') + 1)));
    return "";
}

void Device::ReadMachine(const List<std::string>& arguments)
{
    commandLine = arguments;
    utsname system;
    if (uname(&system) == 0) {
        facts.name = system.nodename;
        facts.model = std::string(system.sysname) + " " + system.machine;
        facts.operatingSystem = "Android OS 11 / API-30 (" + std::string(system.release) + ")";
    }
    facts.uniqueId = GetId("device");
    facts.processor = ProcessorFact("model name");
    facts.processorCount = SDL_GetCPUCount();
    facts.processorMegahertz = std::atoi(ProcessorFact("cpu MHz").c_str());
    facts.memory = SDL_GetSystemRAM();
    int percent = -1;
    SDL_GetPowerInfo(nullptr, &percent);
    facts.battery = percent < 0 ? -1 : float(percent) / 100;
    float dots;
    if (SDL_WasInit(SDL_INIT_VIDEO) && SDL_GetDisplayDPI(0, &dots, nullptr, nullptr) == 0) facts.dotsPerInch = dots;
    if (SDL_DisplayMode mode; SDL_WasInit(SDL_INIT_VIDEO) && SDL_GetDesktopDisplayMode(0, &mode) == 0)
        facts.displaySide = std::min(mode.w, mode.h);
    for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
        if (const char* locale = std::getenv(variable); locale && *locale) {
            ReadLanguage(locale);
            break;
        }
}

static bool IsOnline()
{
    std::error_code unreadable;
    for (const auto& interface : std::filesystem::directory_iterator("/sys/class/net", unreadable)) {
        std::string state;
        std::ifstream(interface.path() / "operstate") >> state;
        if (state == "up" || (state == "unknown" && interface.path().filename() != "lo")) return true; // some drivers never tell
    }
    return bool(unreadable);
}

void Device::WatchNetwork(bool (*staysReachable)())
{
    static bool (*s_staysReachable)() = nullptr;
    static double s_lookAgainAt = 0;
    if (!std::exchange(s_staysReachable, staysReachable))
        OnStep(FrameStep::System, [] {
            if (Clock::Real() < s_lookAgainAt) return;
            s_lookAgainAt = Clock::Real() + 2;
            facts.reachability = s_staysReachable() || IsOnline() ? Reachability::LocalNetwork : Reachability::None;
        });
}

std::string Device::GetId(std::string_view purpose)
{
    const std::string key = "device id: " + std::string(purpose);
    if (const std::optional<std::string> known = Credentials::Get(key)) return *known;
    const std::string id = Random::Guid();
    Credentials::Set(key, id);
    return id;
}

void Device::Reset()
{
    facts = {};
    settings = {};
    commandLine.clear();
}

// ---- Settings

static void ApplySettings()
{
    static std::optional<bool> staysOn;
    static std::optional<int> refreshes;
    SDL_Window* window = App::GetWindow();
    if (!window) return;
    if (staysOn != (settings.sleepTimeout < 0)) {
        staysOn = settings.sleepTimeout < 0;
        *staysOn ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
    }
    if (SDL_Renderer* renderer = SDL_GetRenderer(window); renderer && refreshes != settings.verticalSync) {
        refreshes = settings.verticalSync;
        SDL_RenderSetVSync(renderer, *refreshes > 0);
    }
}
static const bool settingsHung = OnStep(FrameStep::System, ApplySettings);

// ---- The outside

bool Device::OpenUrl(std::string_view address)
{
    std::optional<Uri> uri = Uri::Parse(address);
    if (!uri || (uri->scheme != "http" && uri->scheme != "https") || uri->host.empty()) {
        LogWarning("only web addresses can be opened, not " + std::string(address.substr(0, address.find('?'))));
        return false;
    }
    LogInfo("opens " + uri->text.substr(0, uri->text.find('?')));
    return StartProgram("xdg-open", {uri->text});
}

void Device::Vibrate() { LogInfo("vibrates"); }

void Device::OpenLink(std::string_view address)
{
    Post([address = std::string(address)] {
        App::onLink(address);
        onLink(address);
    });
}

namespace {
struct Alert {
    std::string title, text;
    List<std::string> buttons;
    double shown;
};
}
static List<Alert> alerts;

void Device::ShowAlert(std::string_view title, std::string_view text, const List<std::string>& buttons)
{
    LogWarning("alert: " + std::string(title) + ": " + std::string(text));
    alerts.Add({std::string(title), std::string(text), buttons, Clock::Real()});
}

static int AskPlayer(const Alert& alert)
{
    List<SDL_MessageBoxButtonData> buttons;
    for (int i = 0; i < alert.buttons.Count(); i++)
        buttons.Add({i == 0 ? Uint32(SDL_MESSAGEBOX_BUTTON_RETURNKEY_DEFAULT) : 0, i, alert.buttons[i].c_str()});
    SDL_MessageBoxData box{
        SDL_MESSAGEBOX_WARNING, App::GetWindow(), alert.title.c_str(), alert.text.c_str(), buttons.Count(), buttons.data(), nullptr};
    int pressed = -1;
    return SDL_ShowMessageBox(&box, &pressed) == 0 ? pressed : -1;
}

static void AnswerAlerts()
{
    if (alerts.empty() || (!App::GetWindow() && Clock::Real() < alerts[0].shown + 1)) return;
    Alert alert = alerts[0];
    alerts.RemoveAt(0);
    int pressed = App::GetWindow() ? AskPlayer(alert) : 0;
    if (pressed >= 0 && pressed < alert.buttons.Count()) Device::onAlertButton(alert.buttons[pressed]);
    else Device::onAlertCancelled();
}
static const bool hooked = OnStep(FrameStep::System, AnswerAlerts);

void Device::ShowProgress(std::string_view text)
{
    if (App::GetWindow()) SDL_SetWindowTitle(App::GetWindow(), ("Larkspur - " + std::string(text)).c_str());
}

void Device::HideProgress()
{
    if (App::GetWindow()) SDL_SetWindowTitle(App::GetWindow(), "Larkspur");
}
