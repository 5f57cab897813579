#include "peers/FileServer.hpp"

void FileServer::Script(const std::string& path, HttpReply reply) {
  const std::scoped_lock lock(_lock);
  _files[path] = std::move(reply);
}

HttpReply FileServer::find(const HttpQuestion& question) const {
  const std::scoped_lock lock(_lock);
  const auto file = _files.find(question.Path);
  return file == _files.end() ? HttpReply{.Status = 404} : file->second;
}

std::vector<std::string> FileServer::TakeQuestions() {
  std::vector<std::string> paths;
  const std::vector<HttpQuestion> questions = _server.Questions();
  for (; _told < questions.size(); ++_told) paths.push_back(questions[_told].Path);
  return paths;
}
