#include "engine/audio/Score.h"
#include "engine/assets/Resources.h"
#include "engine/audio/AudioClip.h"
#include "engine/system/Files.h"
#include "tests/support/TestRun.h"

#include <algorithm>
#include <cmath>

static std::vector<float> Hear(const Score& score, double from, double seconds)
{
    std::vector<float> samples(size_t(seconds * Instrument::kRate) * 2);
    score.Render(size_t(from * Instrument::kRate), samples);
    return samples;
}

static float PeakOf(const std::vector<float>& samples)
{
    return std::abs(std::ranges::max(samples, {}, [](float x) { return std::abs(x); }));
}

TEST(Score, NotesComeAtTheirTimeAndPitch)
{
    TestRun run;
    const auto score =
        Score::Read(R"({"tempo": 120, "parts": [{"instrument": "Bass", "from": 1, "times": 2, "notes": ["A4 - | .", "Bb2 ."]}]})");
    ASSERT_TRUE(score);
    EXPECT_DOUBLE_EQ(score->GetLength(), 5.5);
    const struct {
        double from, hertz;
    } cases[] = {{0, 0}, {0.5, 440}, {1.2, 440}, {1.7, 0}, {2.1, 116.5}, {3.1, 440}, {6, 0}};
    for (const auto& [from, hertz] : cases) {
        const std::vector<float> samples = Hear(*score, from, 0.25);
        int waves = 0;
        for (size_t i = 2; i < samples.size(); i += 2) waves += samples[i - 2] < 0 && samples[i] >= 0;
        EXPECT_NEAR(waves, hertz / 4, 1.5) << from;
    }
}

TEST(Score, EachStepHasItsVolume)
{
    TestRun run;
    const auto score = Score::Read(R"({"parts": [{"instrument": "Tick", "volume": [0.4, 0.1], "notes": "A4 A4 A4"}]})");
    ASSERT_TRUE(score);
    const float loud = PeakOf(Hear(*score, 0, 1));
    EXPECT_NEAR(PeakOf(Hear(*score, 1, 1)), loud / 4, 0.001);
    EXPECT_NEAR(PeakOf(Hear(*score, 2, 1)), loud, 0.001);
}

TEST(Score, AStretchSoundsTheSameWhereverPlayingBegan)
{
    TestRun run;
    const auto score =
        Score::Read(R"({"parts": [{"instrument": "Whoosh", "notes": "A4"}, {"instrument": "Keys", "notes": "C4+E4", "echo": 0.3}]})");
    ASSERT_TRUE(score);
    const std::vector<float> whole = Hear(*score, 0, 0.5), end = Hear(*score, 0.25, 0.25);
    std::vector<float> difference(end.size());
    std::transform(end.begin(), end.end(), whole.end() - ptrdiff_t(end.size()), difference.begin(), std::minus());
    EXPECT_GT(PeakOf(end), 0.1);
    EXPECT_LT(PeakOf(difference), 0.001);
}

TEST(Score, FaultyOnesAreRefused)
{
    TestRun run;
    for (const char* text : {"", "[]", R"({"parts": 3})", R"({"parts": [{"instrument": "Kazoo", "notes": "A4"}]})"})
        EXPECT_FALSE(Score::Read(text)) << text;
    for (const std::string part :
        {R"("notes": "H4")", R"("notes": "A")", R"("notes": "Ax4")", R"("notes": "A4+")", R"("notes": [1])", R"("notes": "A4", "step": 0)",
            R"("notes": "A4", "pan": 2)", R"("notes": "A4", "times": 1e9)", R"("notes": "A4", "volume": [])", R"("volume": 1)"})
        EXPECT_FALSE(Score::Read(R"({"parts": [{"instrument": "Bell", )" + part + "}]}")) << part;
}

TEST(Score, AllThatTheGameShipsAreHeardAtAModestLevel)
{
    TestRun run;
    const List<std::string> files = Files::Find(Files::PackagedFolder(), "*.score", Files::Depth::Below);
    EXPECT_GT(files.size(), 20);
    for (const std::string& file : files) {
        const size_t start = Files::PackagedFolder().size() + 1;
        const Ptr<AudioClip> clip = As<AudioClip>(Resources::Load(file.substr(start, file.rfind('.') - start), ""));
        ASSERT_TRUE(clip) << file;
        const size_t stretch = size_t(clip->GetRate()) / 2; // of a long one, from its middle, where all parts play
        std::vector<float> samples(stretch * 2);
        clip->Read(clip->GetLength() > 10 ? clip->CountSamples() / 2 : 0, samples);
        EXPECT_GT(PeakOf(samples), 0.04) << file;
        EXPECT_LT(PeakOf(samples), 0.6) << file;
    }
}
