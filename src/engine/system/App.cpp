#include "engine/system/App.h"

#include "engine/core/Worker.h"
#include "engine/render/Painter.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/system/Frame.h"
#include "engine/system/Services.h"

#include <algorithm>
#include <atomic>
#include <csignal>
#include <malloc.h>
#include <SDL.h>
#include <stdexcept>
#include <sys/mman.h>
#include <unistd.h>
#include <utility>

constinit Hook<bool> App::onPause, App::onFocus;
constinit Hook<bool&> App::onClosing;
constinit Hook<> App::onRegister, App::onInitialise, App::onQuit, App::onExit, App::onLowMemory;
constinit Hook<const SDL_Event&> App::onEvent;
constinit Hook<const std::string&> App::onLink;

static SDL_Window* window;
static int width = 540, height = 960;
static bool paused, focused = true, finished;
static std::atomic<bool> quitting; // threads look, too
static int exitCode;

// A window on a high-density screen has more pixels than its size says; a minimised one may have none.
// The game stays upright, a tablet at most: a wider window shows it in its middle.
static void ReadWindowSize()
{
    int newWidth = 0, newHeight = 0;
    SDL_GetWindowSizeInPixels(window, &newWidth, &newHeight);
    if (newWidth > 0 && newHeight > 0) App::SetSize(std::clamp(newHeight * 3 / 4, 1, newWidth), newHeight);
}

static void CloseWindow()
{
    bool closes = true;
    App::onClosing(closes);
    if (closes) App::Quit();
}

static void HandleWindowEvent(const SDL_WindowEvent& event)
{
    switch (event.event) {
    case SDL_WINDOWEVENT_FOCUS_LOST: App::SetFocused(false); break;
    case SDL_WINDOWEVENT_FOCUS_GAINED: App::SetFocused(true); break;
    case SDL_WINDOWEVENT_MINIMIZED: App::SetPaused(true); break;
    case SDL_WINDOWEVENT_RESTORED: App::SetPaused(false); break;
    case SDL_WINDOWEVENT_SIZE_CHANGED: ReadWindowSize(); break;
    case SDL_WINDOWEVENT_CLOSE: CloseWindow(); break;
    }
}

static void ReadSystemEvents()
{
    if (!SDL_WasInit(SDL_INIT_EVENTS)) return;
    SDL_Event event;
    while (SDL_PollEvent(&event)) {
        switch (event.type) {
        case SDL_QUIT: App::Quit(); break; // also with Ctrl-C at the terminal
        case SDL_APP_LOWMEMORY: App::onLowMemory(); break;
        case SDL_WINDOWEVENT: HandleWindowEvent(event.window); break;
        }
        App::onEvent(event);
    }
}
static const bool hooked = OnStep(FrameStep::System, ReadSystemEvents);

// ---- Memory
//
// The system hands out each page of memory when it is first touched. For the thousand small pages of a new screen that can take as
// long as all else in its first frame, so the heap lies in large pages, and a worker has the next ones handed out ahead.

static constexpr ptrdiff_t kLargePage = 2 << 20, kSmallPage = 4096;
static char* s_fetched; // the end of what is there, or on its way; none without KeepMemory

static char* EndOfLargePages()
{
    char* const end = static_cast<char*>(sbrk(0));
    return end - reinterpret_cast<uintptr_t>(end) % kLargePage;
}

static void GrowHeap(size_t bytes)
{
    static void* volatile room; // else the compiler sees that nobody needs it
    room = std::malloc(bytes);  // the heap grows when less is left
    std::free(room);
}

void App::KeepMemory()
{
    constexpr int kMost = 1 << 30, kForTheStart = 32 << 20;
    mallopt(M_TRIM_THRESHOLD, kMost);
    mallopt(M_MMAP_THRESHOLD, kMost);
    mallopt(M_ARENA_MAX, 4); // with one, the game would wait for its helpers in each long frame
    mallopt(M_TOP_PAD, kLargePage);
    mallopt(M_MXFAST, 0); // what is freed joins its neighbours at once: after the end of a scene, all together would take 3 ms of a frame
    char* const start = EndOfLargePages() + kLargePage;
    GrowHeap(kForTheStart);
    s_fetched = std::max(start, EndOfLargePages());
    madvise(start, size_t(s_fetched - start), MADV_HUGEPAGE);
}

static void FetchMemory()
{
    if (!s_fetched) return;
    GrowHeap(2 * kLargePage);
    char* const end = EndOfLargePages();
    if (end <= s_fetched) return;
    Worker::Pool().Do([from = std::exchange(s_fetched, end), end] {
        for (char* at = from; at < end; at += kLargePage) {
            madvise(at, kLargePage, MADV_HUGEPAGE);
            madvise(at, kLargePage, MADV_POPULATE_WRITE);
            // In a virtual machine a page is only there once the program itself has looked at it.
            for (ptrdiff_t i = 0; i < kLargePage; i += kSmallPage) static_cast<void>(*static_cast<volatile char*>(at + i));
        }
    });
}
static const bool s_fetches = OnStep(FrameStep::System, FetchMemory);

template <class Function>
static Function* FindInX(const char* name)
{
    static void* const s_library = SDL_LoadObject("libX11.so.6"); // SDL has it already
    return reinterpret_cast<Function*>(SDL_LoadFunction(s_library, name));
}

// Who puts frames around windows names himself on the root window of an X server. Without him none ever comes.
static bool HasWindowManager()
{
    if (std::string_view(SDL_GetCurrentVideoDriver()) != "x11") return true;
    using Id = unsigned long;
    const auto open = FindInX<void*(const char*)>("XOpenDisplay");
    const auto root = FindInX<Id(void*)>("XDefaultRootWindow");
    const auto name = FindInX<Id(void*, const char*, int)>("XInternAtom");
    const auto list = FindInX<Id*(void*, Id, int*)>("XListProperties");
    const auto free = FindInX<int(void*)>("XFree"), close = FindInX<int(void*)>("XCloseDisplay");
    void* const display = open && root && name && list && free && close ? open(nullptr) : nullptr;
    if (!display) return true;
    int count = 0;
    Id* const properties = list(display, root(display), &count);
    const bool isThere = std::count(properties, properties + count, name(display, "_NET_SUPPORTING_WM_CHECK", 0)) > 0;
    if (properties) free(properties);
    close(display);
    return isThere;
}

void App::FitToDesktop()
{
    constexpr int kHighestFrame = 80;
    constexpr Uint32 kLongestWait = 300; // ms; desktops put the frame around the window a moment later, and some never tell of it
    SDL_Rect desktop;
    int wide = 0, high = 0, above = 0, left = 0, below = 0, right = 0;
    SDL_GetWindowSize(window, &wide, &high);
    if (std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen") return; // nobody sees that window
    if (SDL_GetDisplayUsableBounds(std::max(SDL_GetWindowDisplayIndex(window), 0), &desktop)) return;
    if (high + kHighestFrame <= desktop.h && wide + kHighestFrame <= desktop.w) return;
    static bool s_mayBeFramed = HasWindowManager();
    for (const Uint32 end = SDL_GetTicks() + kLongestWait; s_mayBeFramed && above == 0; SDL_Delay(10)) {
        SDL_PumpEvents();
        SDL_GetWindowBordersSize(window, &above, &left, &below, &right);
        s_mayBeFramed = SDL_GetTicks() < end; // there comes none the next time, either
    }
    const int mostWide = desktop.w - left - right, mostHigh = desktop.h - above - below;
    const double scale = std::min({1.0, double(mostWide) / wide, double(mostHigh) / high});
    wide = int(wide * scale);
    high = int(high * scale);
    SDL_SetWindowSize(window, wide, high);
    SDL_SetWindowPosition(window, desktop.x + left + (mostWide - wide) / 2, desktop.y + above + (mostHigh - high) / 2);
    ReadWindowSize();
}

// SDL goes on to drivers that show nothing when the desktop's own can't be reached.
static std::string WhyNoWindow(const std::string& driver)
{
    const char *chosen = SDL_getenv("SDL_VIDEODRIVER"), *display = SDL_getenv("DISPLAY");
    if (chosen && *chosen) return "SDL_VIDEODRIVER asks for \"" + driver + "\", which shows no window.";
    return "No desktop answers at DISPLAY=" + std::string(display ? display : "") + ", so no window can be opened.";
}

void App::Start(const Options& options)
{
    width = options.width;
    height = options.height;
    if (options.headless) {
        SDL_setenv("SDL_VIDEODRIVER", "dummy", 1);
        SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
    }
    SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "0");
    SDL_SetHint(SDL_HINT_QUIT_ON_LAST_WINDOW_CLOSE, "0"); // the game may ask first
    if (SDL_Init(SDL_INIT_VIDEO | SDL_INIT_EVENTS))
        throw std::runtime_error(std::string("No screen can be opened (") + SDL_GetError() + "). Try --headless.");
    // SDL doesn't hear that the terminal closes. With nohup the game goes on.
    if (std::signal(SIGHUP, [](int) { Quit(); }) == SIG_IGN) std::signal(SIGHUP, SIG_IGN);
    if (options.headless) return;

    std::string driver = SDL_GetCurrentVideoDriver();
    if (driver == "dummy" || (driver == "offscreen" && !Painter::TakesAnyCard()))
        throw std::runtime_error(WhyNoWindow(driver) + " Start it from a desktop, or play with --headless.");
    window = SDL_CreateWindow(
        "Larkspur", SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    if (!window) throw std::runtime_error(std::string("No window can be opened (") + SDL_GetError() + "). Try --headless.");
    SDL_SetWindowMinimumSize(window, 90, 160);
    ReadWindowSize();
    FitToDesktop();
}

void App::Prepare()
{
    quitting = false; // a test may have ended an earlier game
    onRegister();
    onInitialise();
}

static double Milliseconds() { return 1000 * double(SDL_GetPerformanceCounter()) / double(SDL_GetPerformanceFrequency()); }

// A machine that sleeps with the game open tells nobody. To the game that was a pause.
static void NoticeSleep()
{
    constexpr int64_t kLongestFrame = 60'000'000;
    static int64_t last = Clock::DeviceMicroseconds();
    const int64_t now = Clock::DeviceMicroseconds(), passed = now - std::exchange(last, now);
    if (passed < kLongestFrame || App::IsPaused()) return;
    App::SetPaused(true);
    App::SetPaused(false);
}

// Sleep comes in whole milliseconds. Each frame is therefore timed from when the one before was due, which carries the rest over.
int App::Run()
{
    double nextFrame = Milliseconds();
    while (!quitting) {
        NoticeSleep();
        Step();
        const int rate = Device::Settings().targetFrameRate;
        if (rate > 0) nextFrame += 1000.0 / rate;
        const double now = Milliseconds();
        if (nextFrame < now) nextFrame = now;     // no hurrying to make up for a slow frame
        const Uint32 least = rate > 1000 ? 1 : 0; // while the game loads, its threads need the processor more
        if (const Uint32 spare = std::max(Uint32(nextFrame - now), least); spare > 0) SDL_Delay(spare);
    }
    Finish();
    return exitCode;
}

void App::Step()
{
    if (!paused) return RunFrame();
    Clock::Rest();
    Services::Get().notifications.ShowDue();
    ReadSystemEvents();
}

void App::Quit(int code)
{
    if (!quitting) exitCode = code;
    quitting = true;
}

bool App::IsQuitting() { return quitting; }

void App::Finish()
{
    if (finished) return;
    finished = quitting = true;
    SetFocused(false);
    SetPaused(true);
    onQuit();
    onExit();
    if (window) SDL_DestroyWindow(window);
    window = nullptr;
    SDL_Quit();
}

void App::SetPaused(bool value)
{
    if (paused == value) return;
    paused = value;
    onPause(value);
}

bool App::IsPaused() { return paused; }

void App::SetFocused(bool value)
{
    if (focused == value) return;
    focused = value;
    onFocus(value);
}

bool App::IsFocused() { return focused; }

SDL_Window* App::GetWindow() { return window; }
int App::Width() { return width; }
int App::Height() { return height; }

void App::SetSize(int newWidth, int newHeight)
{
    width = newWidth;
    height = newHeight;
}
