#pragma once

#include <memory>

#include "base/CKqFile.h"
#include "base/CKqTime.h"

// Plain messages on the standard output.
class CKqOut {
public:
    using Hook = void (*)(const char* text);

    virtual ~CKqOut() = default;
    virtual CKqOut& operator<<(const char* text);
    CKqOut& operator<<(char value);
    CKqOut& operator<<(int value);
    CKqOut& operator<<(unsigned int value);
    CKqOut& operator<<(long value);
    CKqOut& operator<<(unsigned long value);
    CKqOut& operator<<(double value);
    void Flush();

    void DisplayMsg(int level, const char* title, const char* fmt, ...) __attribute__((format(printf, 4, 5)));

    Hook m_pfnHook = nullptr; // is handed "title: message"
};

// A log with a main file and side files for errors, warnings and shutdown notes, all bounded in size.
class CKqLog : public CKqOut {
public:
    enum Kind { Errors = 1, Warnings, Shutdown };
    using ShowUp = void (*)(int level, const char* title, const char* message);

    explicit CKqLog(const CKqString& name);

    using CKqOut::operator<<;
    CKqLog& operator<<(const char* text) override;

    void DisplayMsg(int level, const char* title, const char* fmt, ...) __attribute__((format(printf, 4, 5)));
    void DisplayMsg(int level, const char* title, int newline, const char* fmt, ...)
        __attribute__((format(printf, 5, 6)));
    // With a line, stamped with the time, in the side file of the kind.
    void DisplayMsg(int level, int kind, const char* title, const char* fmt, ...)
        __attribute__((format(printf, 5, 6)));
    void DisplayMsg(int level, int kind, const char* title, int newline, const char* fmt, ...)
        __attribute__((format(printf, 6, 7)));
};

// The process-wide message output and log: made on first use and there until the end, whoever needs them.
CKqOut& gout();
CKqLog& debug_out();
