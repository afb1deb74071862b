#pragma once

namespace localserver {

struct ServerRequest {
    std::string path;
    std::string body;
    // The names of the headers are in lower case.
    std::map<std::string, std::string> headers;
    std::map<std::string, std::string> query;
};

struct ServerReply {
    int status = 200;
    std::string body;
    std::string type = "application/octet-stream";
    std::map<std::string, std::string> headers;
    double delaySeconds = 0;
    // Closes the connection after this many bytes of the body.
    std::optional<size_t> cutAfter;
};

// Serves over HTTPS on this machine only, with a certificate made at the first start.
class HttpsServer {
public:
    // The handler is called from several threads at a time. If the port is 0 or taken, a free one is used.
    using Handler = std::function<ServerReply(const ServerRequest&)>;
    HttpsServer(std::filesystem::path certificateFolder, Handler handler, int port = 0);
    ~HttpsServer();

    // "https://localhost:PORT"
    std::string Url() const;
    std::filesystem::path Certificate() const;

private:
    struct Running;
    std::unique_ptr<Running> running_;
};

}
