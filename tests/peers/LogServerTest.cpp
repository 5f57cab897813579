/*
 * Starts the logger against a local server, logs one count, and compares the request's method,
 * path, content type and JSON body with the exact text expected.
 */
#include <gtest/gtest.h>

#include "foundation/GolfClientLogger.hpp"
#include "peers/HttpServer.hpp"
#include "support/Waiting.hpp"

TEST(LogServer, GetsTheCountersOfTheClient) {
  Stage stage;
  HttpServer server([](const HttpQuestion&) { return HttpReply(); });
  PinewickLog::GolfClientLogger::Initialize(server.Url("/api/"));
  PinewickLog::GolfClientLogger::LogKeyValueCount("HomeLoaded");
  // The wait must succeed before Questions()[0] is read.
  ASSERT_TRUE(RunUntil(stage, [&] { return !server.Questions().empty(); }));
  const HttpQuestion asked = server.Questions()[0];
  EXPECT_EQ(asked.Method + " " + asked.Path + " " + asked.ContentType, "POST /api/c.stream.keyValue application/json");
  EXPECT_EQ(AsText(asked.Body), R"({"LogId":2,"LogSubId":0,"Version":0,"ContextId":"","Key":"HomeLoaded"})");
}
