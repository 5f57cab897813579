#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <string>

#include "engine/host/Http.hpp"

// Downloads a file of at most so many bytes, however long that takes. The download fails when nothing has come for half
// a minute. The progress is told whenever there is some, and once more for a whole file just before the end.
Ptr<HttpCall> DownloadFile(std::string url, std::filesystem::path file, std::uint64_t most,
                           std::function<void(const HttpProgress&)> progressed, Http::Done done);

// What went wrong, for a log or an event.
std::string ProblemOf(const HttpAnswer& answer);
