#pragma once
#include "engine/core/Ptr.h"
#include "engine/core/Routine.h"

#include <string>

class FileDownload;

// A zip of tables or texts that the server has offered, and its way onto the device.
class ZipDownload : public Shared {
public:
    ZipDownload(std::string url, std::string etag) : m_url(std::move(url)), m_etag(std::move(etag)) {}

    // Replaces `file` once the new zip is complete and readable, and throws if that cannot be done. An interrupted transfer is
    // resumed for as long as each attempt brings more bytes. Stopping the routine aborts the transfer.
    Routine SaveAs(std::string file);

    const std::string& GetETag() const { return m_etag; }
    bool IsRunning() const { return bool(m_attempt); }
    double GetMegabytes() const; // that have arrived; only while it runs
    float GetProgress() const;   // from 0 to 1; only while it runs

private:
    std::string m_url, m_etag;
    Ptr<FileDownload> m_attempt;
    float m_earlierProgress = 0; // where the last attempt ended
};
