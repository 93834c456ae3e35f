#include "engine/system/App.h"
#include "engine/system/Device.h"

#include <cstdlib>
#include <cstring>
#include <iostream>
#include <stdexcept>

static const char* const kHelp = R"(Usage: play [options]
  --headless      without a window
  --frames N      ends after N frames
)";

int main(int argc, char** argv)
{
    App::Options options;
    long frames = -1;
    for (int i = 1; i < argc; i++) {
        std::string option = argv[i];
        auto next = [&] {
            if (++i < argc) return argv[i];
            std::cerr << option << " needs a value.\n";
            std::exit(2);
        };
        if (option == "--headless") options.headless = true;
        else if (option == "--frames") frames = std::atol(next());
        else {
            bool help = option == "--help";
            (help ? std::cout : std::cerr) << (help ? "" : "Unknown option " + option + "\n") << kHelp;
            return help ? 0 : 2;
        }
    }

    try {
        App::Start(options);
        Device::ReadMachine({argv + 1, argv + argc});
        App::Prepare();
    } catch (const std::runtime_error& error) {
        std::cerr << error.what() << '\n';
        return 1;
    }
    if (frames < 0) return App::Run();
    for (; frames > 0 && !App::IsQuitting(); frames--) App::Step();
    App::Finish();
    return 0;
}
