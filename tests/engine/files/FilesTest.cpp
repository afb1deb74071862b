/*
 * Checks the data folder, ciphers, compression and settings, mostly by causing a failure and
 * looking at what is left afterwards. Failures are expected as an Error, except that a broken
 * settings file is logged and replaced by defaults. Some tests change the state of the whole
 * process, such as limits, signal handling and environment variables, and restore it before they
 * end, since later tests run in the same process.
 */
#include "engine/core/Error.h"
#include "engine/core/Random.h"
#include "engine/Engine.h"
#include "engine/files/Cipher.h"
#include "engine/files/Compress.h"
#include "engine/files/Settings.h"
#include "tests/support/LoggedErrors.h"

#include <csignal>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

using namespace engine;

namespace {

// The defaults differ from the values in the file ("file" and 7) and in the environment (8), so
// each value tells where it came from.
struct Hosts {
    std::string api = "default";
    int port = 1;
    FIELDS(Hosts, api, port)
};

}

TEST_CASE("file names can't lead out of the data folder") {
    Engine engine;
    // "a/../../x" starts inside the folder but ends outside it. "sub/../a.txt" below also contains
    // "..", yet stays inside and is allowed.
    for (const char* name : {"../x", "/etc/passwd", "a/../../x", ".."})
        CHECK_THROWS_AS(DataFolder::Write(name, "x"), Error);
    DataFolder::CreateFolder("sub");
    DataFolder::Write("sub/../a.txt", "x");
    DataFolder::Write("b.txt", "");
    CHECK(DataFolder::List("", ".txt") == std::vector<std::string>{"a.txt", "b.txt"});
    // An empty file reads as an empty string, while a missing one throws, so callers can tell them
    // apart.
    CHECK(DataFolder::Read("b.txt") == "");
    CHECK_THROWS_AS(DataFolder::Read("c.txt"), Error);
}

TEST_CASE("every failed file operation in the data folder throws an Error") {
    Engine engine;
    DataFolder::CreateFolder("full/inside");
    DataFolder::Write("file", "x");
    CHECK_THROWS_AS(DataFolder::Delete("full"), Error);
    CHECK_THROWS_AS(DataFolder::Rename("none", "other"), Error);
    // A file can't replace a folder that has something in it.
    CHECK_THROWS_AS(DataFolder::Rename("file", "full"), Error);
    CHECK_THROWS_AS(DataFolder::CreateFolder("file/inside"), Error);
    // A name of 300 characters is longer than usual file systems allow. The question itself fails,
    // and Exists must not answer it with false.
    CHECK_THROWS_AS(DataFolder::Exists(std::string(300, 'x')), Error);
    CHECK_THROWS_AS(DataFolder::SetAside("none"), Error);
    // A missing folder counts as empty here and isn't an error.
    CHECK(DataFolder::List("none").empty());
    CHECK(DataFolder::SetAside("file") == "file.damaged");
    CHECK(DataFolder::Read("file.damaged") == "x");
}

TEST_CASE("a write that fails or is interrupted leaves the old file intact") {
    Engine engine;
    // Both texts have 300000 bytes, so the limit of 100000 stops the write after about a third.
    const std::string old(300000, 'o'), fresh(300000, 'n');
    DataFolder::Write("save", old);

    // The limit on file sizes simulates a full disk.
    rlimit limit;
    getrlimit(RLIMIT_FSIZE, &limit);
    rlimit small = limit;
    // Lowering just the soft limit allows the process to raise it again afterwards.
    small.rlim_cur = 100000;
    // By default SIGXFSZ ends the process. When it is ignored, the write returns an error that can
    // become an exception.
    auto before = std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &small);
    CHECK_THROWS_AS(DataFolder::Write("save", fresh), Error);
    setrlimit(RLIMIT_FSIZE, &limit);
    std::signal(SIGXFSZ, before);
    CHECK(DataFolder::Read("save") == old);
    // The failed write must not leave a partly written file beside "save".
    CHECK(DataFolder::List("").size() == 1);

    // The child is killed after 0 to 3.8 milliseconds, in steps of 0.2, to hit different moments
    // of a write.
    for (int delay = 0; delay < 20; ++delay) {
        pid_t child = fork();
        if (child == 0) {
            for (;;)
                WriteFile(DataFolder::Path("save"), fresh);
        }
        usleep(useconds_t(200 * delay));
        kill(child, SIGKILL);
        // Wait until the child is really gone, so that nothing writes while the file is read.
        waitpid(child, nullptr, 0);
        std::string now = DataFolder::Read("save");
        // The inner parentheses are needed because doctest can't take apart an expression with ||.
        CHECK((now == old || now == fresh));
    }
}

TEST_CASE("hashes, ciphers and Base64 give the right results and refuse invalid input") {
    std::string key = "0123456789abcdef", vector = "fedcba9876543210";
    CHECK(ToHex(Sha256("abc")) == "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
    CHECK(ToHex(HmacSha256("what do ya want for nothing?", "Jefe")) ==
          "5bdcc146bf60754e6a042426089575c75a003f089d2739839dec58b964ec3843");
    // No bytes, exactly 16 bytes, and characters of several bytes each. Each text is tried with a
    // key of 16 bytes and one of 32.
    for (std::string text : {"", "0123456789abcdef", "短い"}) {
        CHECK(Decipher(Encipher(text, key, vector), key, vector) == text);
        CHECK(Decipher(Encipher(text, key + key, vector), key + key, vector) == text);
        CHECK(FromBase64(ToBase64(text)) == text);
    }
    // Enciphered data comes in whole blocks of 16 bytes, so 15 can't be valid.
    CHECK_THROWS_AS(Decipher("15 bytes only..", key, vector), Error);
    CHECK_THROWS_AS(Encipher("x", "short", vector), Error);
    CHECK_THROWS_AS(FromBase64("a*b="), Error);
}

TEST_CASE("compressed data is unpacked completely, or refused if it is damaged or too large") {
    std::string text;
    for (int i = 0; i < 20000; ++i)
        text += std::to_string(i * i);
    std::string packed = Deflate(text), zipped = Deflate(text, Compression::Gzip);
    CHECK(Inflate(packed) == text);
    // Inflate gets no hint about the format and must recognise gzip by itself.
    CHECK(Inflate(zipped) == text);
    CHECK_THROWS_AS(Inflate(packed, 1000), Error);
    for (int round = 0; round < 500; ++round) {
        std::string damaged = packed;
        // Don't damage the first two bytes: they also hold the compression level, and any level is valid.
        size_t at = 2 + size_t(Random::Below(int(damaged.size()) - 2));
        // Adding 1 keeps the mask from being 0, which would leave the byte as it was.
        damaged[at] ^= char(1 + Random::Below(255));
        CHECK_THROWS_AS(Inflate(damaged), Error);
        // The cut length is at most one less than the full size, so something is always missing.
        // It can also be 0: empty input is refused too.
        CHECK_THROWS_AS(Inflate(packed.substr(0, size_t(Random::Below(int(packed.size()))))), Error);
    }
}

TEST_CASE("broken settings files are ignored, and environment variables take priority over settings files") {
    Engine engine;
    LoggedErrors errors;
    std::filesystem::create_directories(DataFolder::Path("settings"));
    // The closing brace is missing. The "api" before the break must not be used either.
    WriteFile(DataFolder::Path("settings/hosts.json"), R"({"api": "file", "port": 7)");
    setenv("GAME_CONTENT", DataFolder::Path().c_str(), 1);
    CHECK(LoadSettings<Hosts>("hosts").api == "default");
    REQUIRE(errors.texts.size() == 1);
    CHECK(errors.texts[0].find("hosts.json") != std::string::npos);
    WriteFile(DataFolder::Path("settings/hosts.json"), R"({"api": "file", "port": 7})");
    // The variable's name joins GAME, the settings name and the field, and its 8 wins over the 7
    // in the file.
    setenv("GAME_HOSTS_PORT", "8", 1);
    CHECK(LoadSettings<Hosts>("hosts").api == "file");
    CHECK(LoadSettings<Hosts>("hosts").port == 8);
    unsetenv("GAME_CONTENT");
    unsetenv("GAME_HOSTS_PORT");
}
