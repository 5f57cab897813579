/*
 * Answers a path with the reply that Script has stored, or with 404, and notes the path either way
 * until TakeQuestions empties the list.
 */
#include "peers/FileServer.hpp"

#include <utility>

void FileServer::Script(const std::string& path, HttpReply reply) {
  const std::scoped_lock lock(_lock);
  _files[path] = std::move(reply);
}

HttpReply FileServer::find(const HttpQuestion& question) {
  const std::scoped_lock lock(_lock);
  _asked.push_back(question.Path);
  const auto file = _files.find(question.Path);
  return file == _files.end() ? HttpReply{.Status = 404} : file->second;
}

std::vector<std::string> FileServer::TakeQuestions() {
  const std::scoped_lock lock(_lock);
  return std::exchange(_asked, {});
}
