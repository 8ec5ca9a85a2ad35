#pragma once

#include "game/data/QV7UserDataBase.h"

#include <cstdint>
#include <list>
#include <string>

class UserMail : public QV7UserDataBase {
public:
    UserMail() : QV7UserDataBase(9) {}

    int64_t id = 0;           // "mid"
    int64_t linkedId = 0;     // "mlid": the group or player the mail is about
    int64_t time = 0;         // "mtime"
    std::string sender;       // "msender"
    std::string receiver;     // "mrecver"
    std::string title;        // "mtitle"
    std::string content;      // "mcontent", empty until asked for
    std::string addedContent; // "addContent"
    int32_t kind = 0;         // "mtype"
    bool read = false;        // "read"
    int32_t gift = 0;         // from "get": -1 none, 1 waiting, 2 taken
    std::list<int32_t> items; // "ilist": the gift
    bool deleted = false;     // and in no list, though the server may not know yet
};
