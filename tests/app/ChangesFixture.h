#pragma once
#include "tests/app/HomeFixture.h"
#include "ui/stack/UIScreen.h"

// For things that the player changes and pays for, each by one request.
class ChangesFixture : public HomeFixture {
public:
    using HomeFixture::HomeFixture;

    virtual std::string Kept() = 0;  // as the server keeps it, with all that was paid
    virtual std::string Known() = 0; // as the game knows it
    virtual void BeginDay() {}       // after each start

    struct Change {
        std::string path; // of its request
        std::function<void()> make;
    };
    // Makes all of them undisturbed, and again with each fault in the way. The same comes out each time, and a restart finds it.
    void ExpectSameWhateverGetsLost(const std::vector<Change>& changes, const std::vector<Fault>& faults);

    void Close(); // back home
    void Restart();
    void AnswerUntilHeard(); // "once more" to whatever asks
};
