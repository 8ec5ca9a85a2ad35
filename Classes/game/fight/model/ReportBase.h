#pragma once

#include <cstdint>

// What every report is. Reports live in shared pointers: the cache and whoever shows one hold it together.
class ReportBase {
public:
    enum Kind { Battle = 1, Spy, Transport, Practice, Quest };

    virtual ~ReportBase() = default;

    virtual int64_t getID() const { return id; } // of a server's battle: its fight id
    virtual int getType() const { return kind; }
    virtual bool isShared() const { return shared; } // opened from a line that somebody shared
    virtual bool hasDownloadReplay() const { return replayDownloaded; }
    virtual void setID(int64_t value) { id = value; }
    virtual void setShared(bool value) { shared = value; }
    virtual void setDownloadReplay(bool value) { replayDownloaded = value; }

protected:
    explicit ReportBase(Kind kind) : kind(kind) {}

private:
    int64_t id = 0;
    Kind kind;
    bool shared = false, replayDownloaded = false;
};

// The resources that a report names.
struct ReportAmounts {
    static constexpr int64_t Unknown = -1;
    int64_t crop = Unknown, steel = Unknown, oil = Unknown, metal = Unknown, gold = Unknown;
};

// What a troop has delivered.
class TransportResultReport : public ReportBase {
public:
    TransportResultReport() : ReportBase(Transport) {}

    ReportAmounts amounts;
};

class DispatchResultReport : public TransportResultReport {};
