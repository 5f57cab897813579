#pragma once

#include <map>
#include <mutex>
#include <string>
#include <vector>

#include "peers/HttpServer.hpp"

// Hands out files by their paths, as a patch server does. A missing file is answered with 404.
class FileServer {
 public:
  explicit FileServer(std::uint16_t port = 0)
      : _server([this](const HttpQuestion& question) { return find(question); }, port) {}

  void Put(const std::string& path, Bytes file) { Script(path, {.Body = std::move(file)}); }
  // Sets the answer for a file with which something is to go wrong.
  void Script(const std::string& path, HttpReply reply);

  std::string Url() const { return _server.Url(); }
  // The paths that were asked for since the last call.
  std::vector<std::string> TakeQuestions();

 private:
  HttpReply find(const HttpQuestion& question);

  std::mutex _lock;  // guards everything below
  std::map<std::string, HttpReply> _files;
  std::vector<std::string> _asked;
  HttpServer _server;  // last: its thread uses everything above
};
