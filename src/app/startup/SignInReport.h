#pragma once
#include "analytics/TrackUIData_R49.h"

// What the sign-in screens report: that one was shown, and what was tapped in it.
struct SignInScreen {
    const char *id, *name, *category;
};
void ReportShown(const SignInScreen& screen, const TrackUIData_R49& previous = {});
void ReportTap(const SignInScreen& screen, const char* object, const char* objectCategory = "");
// The screen from which the parameters say that one was opened.
TrackUIData_R49 PreviousScreen(const class ScreenInfo& info);
// Whether the game may be played under the terms, with links to them.
void ShowTerms(class Text& label);
