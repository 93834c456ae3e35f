#pragma once
#include "app/assets/BundleResult.h"
#include "engine/core/Task.h"
#include "engine/scene/Component.h"

// Downloads the main content after the start-up, for a new player who went into the first battle without it: as one stage
// when there is a staged build, otherwise bundle by bundle. Others reach it through LKAssetBundleDownloader.
class FullBundleDownload : public Component {
    COMPONENT(FullBundleDownload, Component)
public:
    static bool AreMainBundlesCached();
    int64_t TotalSize() const { return totalDownloadSize; } // once measured
    Task<bool> MeasureSizes();                              // true when the server did not tell the size of a main bundle
    Routine Run();
    bool IsDone() const { return loadCount >= 1 && doneCount >= loadCount; }

private:
    struct MainStep;
    static List<MainStep> MainSteps();

    Routine DownloadStaged();
    Routine PlayStagedMusic();
    void SetStageProgress(const std::string& message, float progress);
    bool GetStageProgress(std::string& message, float& progress) const;

    Routine DownloadBundleByBundle();
    Routine DownloadMusic();
    Routine DownloadMainBundle(MainStep step);
    Routine WaitForSpace(std::string firstStep, std::string diskFullDetail);
    void CountFinishedBundle();
    bool GetProgressCallback(std::string& message, float& progress);

    int loadCount = 0, doneCount = 0;
    List<std::string> m_reportedFullDisks; // each step reports a full disk only once

    // In bytes.
    int64_t musicAssetBundleSize = 0, commonAssetBundleSize = 0, resourceAssetBundleSize = 0, sceneAssetBundleSize = 0;
    int64_t totalDownloadSize = 0;
    int64_t downloadedSize = 0;                             // of the bundles that are finished
    int64_t currentAssetBundleSize = 0, m_currentBytes = 0; // the running one, and how much of it has arrived

    std::string m_stageMessage;
    float m_stageProgress = 0;
};
