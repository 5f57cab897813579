#pragma once

#include <filesystem>
#include <vector>

struct TableText;
struct TableProblems;

// Reports values that can't be meant, in tables that a game is to be played with: a hole with par 7, a wind that is at
// least stronger than at most, a reward of nothing, a surface without a club, a sound without its file.
void CheckValues(const std::vector<TableText>& tables, TableProblems& problems);
void CheckSounds(const TableText& sounds, const std::filesystem::path& resources, TableProblems& problems);
