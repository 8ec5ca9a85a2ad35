#pragma once

#include <memory>

#include "base/CKqFile.h"
#include "base/CKqTime.h"

// Plain messages on the standard output.
class CKqOut {
public:
    virtual ~CKqOut() = default;
    virtual CKqOut& operator<<(const char* text);
    CKqOut& operator<<(char value);
    CKqOut& operator<<(int value);
    CKqOut& operator<<(unsigned int value);
    CKqOut& operator<<(long value);
    CKqOut& operator<<(unsigned long value);
    CKqOut& operator<<(double value);
    CKqOut& operator<<(CKqOut& (*manipulator)(CKqOut&)) { return manipulator(*this); }
    void Print(); // the last text once more
    void Flush();

    void DisplayMsg(int level, const char* title, const char* fmt, ...) __attribute__((format(printf, 4, 5)));

    void (*m_pfnHook)(const char* text) = nullptr; // is handed "title: message"

protected:
    CKqOut& show(const std::string& text); // by way of the buffer

private:
    char m_Buffer[256] = ""; // the last formatted value or message
};

CKqOut& flush(CKqOut& out);

// A log with a main file and side files for errors, warnings and shutdown notes. A file that has grown too
// big is followed by the next of a ring.
class CKqLog : public CKqOut {
public:
    enum Kind { Errors = 1, Warnings, Shutdown };

    explicit CKqLog(const CKqString& name) : m_sFileName(name) { _OpenLog(nullptr); }

    using CKqOut::operator<<;
    CKqLog& operator<<(const char* text) override;

    void DisplayMsg(int level, const char* title, const char* fmt, ...) __attribute__((format(printf, 4, 5)));
    void DisplayMsg(int level, const char* title, int newline, const char* fmt, ...)
        __attribute__((format(printf, 5, 6)));
    // These also write a line with the time to the side file of the kind.
    void DisplayMsg(int level, int kind, const char* title, const char* fmt, ...)
        __attribute__((format(printf, 5, 6)));
    void DisplayMsg(int level, int kind, const char* title, int newline, const char* fmt, ...)
        __attribute__((format(printf, 6, 7)));

    // A new file for the main log or for a kind; deleteOld removes the present one from the disk.
    void ChangeFileName(const CKqString& name, int deleteOld) { ChangeFileNameEx(name, 0, deleteOld); }
    void ChangeFileNameEx(const CKqString& name, int append, int deleteOld);
    void ChangeErrFileName(const CKqString& name, int deleteOld);
    void ChangeWrnFileName(const CKqString& name, int deleteOld);
    void ChangeShutDownFileName(const CKqString& name, int deleteOld);

    int _Flush(); // the main file, when the interval is over

    // A side file's name is the prefix, its tag, a number and ".log".
    CKqString m_sPrefix;
    CKqString m_sErrTag = "Er", m_sWrnTag = "Wr", m_sShutdownTag = "Shutdown";
    int m_bEcho = 1; // on the standard output, while the level isn't below the threshold
    int m_iEchoThreshold = 1, m_iEchoLevel = 1;
    int m_bLogFile = 1; // the main file is written
    int m_bErrFile = 1, m_bWrnFile = 1, m_bShutdownFile = 1;
    int m_iFlushInterval = 10; // seconds
    int m_iMaxFileSize = 100000;
    int m_iMaxCount = 99;
    void (*m_pfnShowUpMsg)(int level, const char* title, const char* message) = _DefaultShowUpMsg;
    static void _DefaultShowUpMsg(int, const char*, const char*) {}

private:
    struct File {
        File(const CKqString& name, int append);
        CKqString name;
        CKqFile stream;
    };
    using FilePtr = std::unique_ptr<File>;

    void _OpenLog(const CKqString* name) { _OpenLogEx(name, 0); }
    void _OpenLogEx(const CKqString* name, int append); // without a name the ring begins anew
    void _OpenErrLogEx(const CKqString& name) { m_pErrFile = std::make_unique<File>(name, 0); }
    void _OpenWrnLogEx(const CKqString& name) { m_pWrnFile = std::make_unique<File>(name, 0); }
    void _OpenShutdownLogEx(const CKqString& name) { m_pShutdownFile = std::make_unique<File>(name, 0); }
    static void deleteFromDisk(const FilePtr& file);

    void display(int level, int kind, const char* title, int newline, const char* fmt, va_list args);
    void writeAside(int kind, const char* line);
    void write(FilePtr& file, const CKqString& stem, int& count, const char* ending, const char* text);

    CKqString m_sFileName; // of the main file; its followers add a number
    FilePtr m_pLogFile, m_pErrFile, m_pWrnFile, m_pShutdownFile;
    int m_iLogCount = 0, m_iErrCount = 0, m_iWrnCount = 0, m_iShutdownCount = 0; // the next numbers
    CKqTimer m_Timer{-1}; // since the last forced flush
};

// The process-wide message output and log: made on first use and there until the end, whoever needs them.
CKqOut& gout();
CKqLog& debug_out();
CKqLog& spare_out(); // a second log with a file of its own; the library writes nothing to it
