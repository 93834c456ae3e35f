#include "engine/audio/AudioOutput.h"
#include "engine/audio/AudioSource.h"
#include "engine/audio/Score.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "tests/support/TestRun.h"

struct AudioTest : EngineTest {
    SceneObject& object = SceneObject::Make("Speaker");
    AudioSource& source = object.AddComponent<AudioSource>();
    Ptr<AudioClip> loud = New<AudioClip>("Loud", 24000, std::vector<int16_t>(24000, 16384)); // half a second at half its height
    ~AudioTest() override
    {
        AudioListener::SetPaused(false);
        DestroyNow(&object);
    }
    float Hear()
    {
        std::vector<float> samples(2 * 800); // a frame, in which a new level is reached
        AudioOutput::Mix(samples);
        return samples.back();
    }
};

TEST_F(AudioTest, SoundsTakeTheirTimeWithoutADevice)
{
    source.Play();
    EXPECT_FALSE(source.IsPlaying()); // no clip is silence
    source.clip = loud;
    source.Play();
    Clock::SetScale(0); // sound has nothing to do with game time
    Frames(29);
    EXPECT_TRUE(source.IsPlaying());
    Frames(1);
    EXPECT_FALSE(source.IsPlaying());

    source.pitch = 2;
    source.loop = true;
    source.Play();
    Frames(100);
    EXPECT_TRUE(source.IsPlaying());
    source.loop = false;
    Frames(15);
    EXPECT_FALSE(source.IsPlaying());

    source.Play();
    AudioListener::SetPaused(true);
    Frames(100);
    EXPECT_TRUE(source.IsPlaying());
    object.SetActive(false);
    EXPECT_FALSE(source.IsPlaying());
    source.Play();
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(AudioTest, MixesWithVolumesAndFilters)
{
    auto mixer = New<AudioMixer>();
    source.clip = loud;
    source.group = mixer->FindGroup("SFX");
    source.volume = 0.5f;
    source.Play();
    Frames(1);
    EXPECT_NEAR(Hear(), 0.25f, 1e-4f);
    EXPECT_TRUE(mixer->SetFloat("sfxVol", -20));
    EXPECT_FALSE(mixer->SetFloat("sfxVolume", -20));
    Frames(1);
    EXPECT_NEAR(Hear(), 0.025f, 1e-4f);
    mixer->SetFloat("sfxVol", -144);
    Frames(1);
    EXPECT_EQ(Hear(), 0);

    source.group = nullptr;
    source.volume = 2;
    source.PlayOneShot(loud, 0.5f);
    Frames(1);
    EXPECT_EQ(Hear(), 1); // never louder than that
    source.Stop();
    Frames(1);
    EXPECT_EQ(Hear(), 0);
}

TEST_F(AudioTest, NothingThatTheGameDoesToASoundClicks)
{
    source.clip = loud; // level throughout, so every step in the output is the mixer's own
    source.loop = true;
    source.Play();
    float last = Hear();
    const struct {
        const char* name;
        std::function<void()> action;
        int frames;
        float level;
    } kSteps[] = {
        {"loop point", [] {}, 40, 0.5f},
        {"volume", [&] { source.volume = 0.5f; }, 2, 0.25f},
        {"pause", [&] { source.Pause(); }, 2, 0},
        {"going on", [&] { source.GoOn(); }, 2, 0.25f},
        {"jump", [&] { source.SetTime(0.1f); }, 2, 0.25f},
        {"stop", [&] { source.Stop(); }, 2, 0},
    };
    for (const auto& step : kSteps) {
        step.action();
        float steepest = 0;
        for (int frame = 0; frame < step.frames; ++frame) {
            Frames(1);
            std::vector<float> samples(2 * 800);
            AudioOutput::Mix(samples);
            for (float sample : samples) steepest = std::max(steepest, std::abs(sample - std::exchange(last, sample)));
        }
        EXPECT_LT(steepest, 0.001) << step.name;
        EXPECT_NEAR(last, step.level, 1e-4) << step.name;
    }
}

TEST_F(AudioTest, ManyOfAKindThatBeginTogetherAreLittleLouderThanOne)
{
    for (int i = 0; i < 20; ++i) source.PlayOneShot(loud);
    EXPECT_NEAR(Hear(), 0.5 * 1.5, 0.01);
    Hear();
    Hear();
    source.PlayOneShot(loud, 0.4f);
    EXPECT_NEAR(Hear(), 0.5 * (1.5 + 0.4), 0.01) << "a later one counts whole";
    source.Stop();
    Hear();
}

TEST_F(AudioTest, AWrittenSoundKeepsTimeAsItLoopsAndRingsOn)
{
    source.clip = New<AudioClip>("Bell", *Score::Read(R"({"parts": [{"instrument": "Bell", "step": 0.2, "notes": "A4"}]})"));
    source.loop = true;
    source.Play();
    std::vector<float> heard, once(24 * 1600);
    for (int frame = 0; frame < 24; ++frame) {
        Frames(1);
        std::vector<float> samples(1600);
        AudioOutput::Mix(samples);
        heard.insert(heard.end(), samples.begin(), samples.end());
    }
    source.clip->Read(0, once);
    const size_t round = 9600 * 2;
    for (size_t i = 0; i < heard.size(); i += 97) EXPECT_NEAR(heard[i], once[i] + (i >= round ? once[i - round] : 0), 1e-4) << i;
}

TEST_F(AudioTest, ReadsWaveFiles)
{
    auto text = [](uint32_t number, int bytes) { return std::string(reinterpret_cast<char*>(&number), size_t(bytes)); };
    std::string data(8000, '\x80'); // 8 bits, one channel, silence
    std::string wave = "RIFF" + text(uint32_t(36 + data.size()), 4) + "WAVEfmt " + text(16, 4) + text(1, 2) + text(1, 2) + text(8000, 4) +
                       text(8000, 4) + text(1, 2) + text(8, 2) + "data" + text(uint32_t(data.size()), 4) + data;
    Ptr<AudioClip> clip = AudioClip::ReadWave("Silence", wave);
    ASSERT_TRUE(clip);
    EXPECT_FLOAT_EQ(clip->GetLength(), 1);
    EXPECT_FALSE(AudioClip::ReadWave("Broken", wave.substr(0, 30)));
    EXPECT_FALSE(AudioClip::ReadWave("Empty", ""));
}
