/*
 * A small HTTP server on the loopback address, and a maker of ZIP archives for it to serve. The
 * constructor fills address; a test then fills files and calls start(), whose thread answers one
 * connection at a time until the destructor. That thread reads files without a lock, so fill them
 * beforehand.
 */
#pragma once

#include "engine/core/files.h"

#include <arpa/inet.h>
#include <map>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <zip.h>

// Answers one request after another from a table of paths.
class FileServer {
public:
    std::map<std::string, std::string> files;

    FileServer() {
        sockaddr_in at{};
        at.sin_family = AF_INET;
        at.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t length = sizeof at;
        // The port is still 0, which lets the system pick a free one; getsockname then tells
        // which.
        bind(door, reinterpret_cast<sockaddr*>(&at), length);
        getsockname(door, reinterpret_cast<sockaddr*>(&at), &length);
        listen(door, 8);
        address = "http://127.0.0.1:" + std::to_string(ntohs(at.sin_port)) + "/";
    }
    ~FileServer() {
        // Shutting the socket down makes the waiting accept fail, which ends serve(). Only after
        // the join is the descriptor closed, as the thread uses it until then.
        shutdown(door, SHUT_RDWR);
        worker.join();
        close(door);
    }
    void start() {
        worker = std::thread([this] { serve(); });
    }
    std::string address;

private:
    void serve() {
        for (int guest; (guest = accept(door, nullptr, nullptr)) >= 0; close(guest)) {
            char request[4096];
            ssize_t n = recv(guest, request, sizeof request, 0);
            // In "GET /a.txt HTTP/1.0" the path starts at 5 and the next blank is at 10, which
            // leaves "a.txt".
            std::string line(request, n > 0 ? size_t(n) : 0), path = line.substr(5, line.find(' ', 5) - 5);
            auto file = files.find(path);
            std::string answer =
                file == files.end()
                    ? "HTTP/1.0 404 No\r\n\r\n"
                    : "HTTP/1.0 200 Yes\r\nContent-Length: " + std::to_string(file->second.size()) +
                          "\r\n\r\n" + file->second;
            send(guest, answer.data(), answer.size(), MSG_NOSIGNAL);
        }
    }

    int door = socket(AF_INET, SOCK_STREAM, 0);
    std::thread worker;
};

// The bytes of a ZIP archive with these files, made in the folder.
inline std::string archive(const std::string& folder, const std::map<std::string, std::string>& entries) {
    std::string path = folder + "made.zip", bytes;
    zip_t* zip = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (const auto& [name, text] : entries)
        zip_file_add(zip, name.c_str(), zip_source_buffer(zip, text.data(), text.size(), 0), 0);
    // libzip reads the buffers only now, so the entries must live until here, and the file is
    // complete only afterwards.
    zip_close(zip);
    eng::files::read(path, bytes);
    return bytes;
}
