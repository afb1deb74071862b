#include "localserver/HttpsServer.h"

#include "engine/core/Error.h"
#include "engine/files/DataFolder.h"
#include "engine/files/Settings.h"

#include <httplib.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>
#include <random>
#include <thread>

namespace localserver {
namespace {

// The size limit for a request in bytes, headers included.
constexpr size_t longestRequest = 1 << 20;

std::string ToPem(auto write) {
    std::unique_ptr<BIO, decltype(&BIO_free)> memory(BIO_new(BIO_s_mem()), &BIO_free);
    write(memory.get());
    char* text = nullptr;
    long size = BIO_get_mem_data(memory.get(), &text);
    return {text, size_t(size)};
}

// Creates a self-signed certificate for localhost.
void MakeCertificate(const std::filesystem::path& certificate, const std::filesystem::path& keyFile) {
    std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(EVP_EC_gen("P-256"), &EVP_PKEY_free);
    std::unique_ptr<X509, decltype(&X509_free)> made(X509_new(), &X509_free);
    X509_set_version(made.get(), 2);
    ASN1_INTEGER_set(X509_get_serialNumber(made.get()), 1);
    X509_gmtime_adj(X509_getm_notBefore(made.get()), -24 * 3600);
    X509_gmtime_adj(X509_getm_notAfter(made.get()), 10L * 365 * 24 * 3600);
    X509_set_pubkey(made.get(), key.get());
    X509_NAME* name = X509_get_subject_name(made.get());
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("localhost"),
                               -1, -1, 0);
    X509_set_issuer_name(made.get(), name);
    for (auto [kind, value] : {std::pair(NID_subject_alt_name, "DNS:localhost,IP:127.0.0.1"),
                               std::pair(NID_basic_constraints, "critical,CA:TRUE")}) {
        X509_EXTENSION* extension = X509V3_EXT_conf_nid(nullptr, nullptr, kind, value);
        X509_add_ext(made.get(), extension, -1);
        X509_EXTENSION_free(extension);
    }
    if (!X509_sign(made.get(), key.get(), EVP_sha256())) throw engine::Error("no certificate could be made");
    std::filesystem::create_directories(certificate.parent_path());
    engine::WriteFile(keyFile, ToPem([&](BIO* to) {
                          PEM_write_bio_PrivateKey(to, key.get(), nullptr, nullptr, 0, nullptr, nullptr);
                      }));
    engine::WriteFile(certificate, ToPem([&](BIO* to) { PEM_write_bio_X509(to, made.get()); }));
}

// Serves each connection on a thread of its own. A connection keeps its thread while it is idle, so a small
// pool would be full after a few players. Threads start only when needed, as most servers have few players.
// All threads end with the server. A thread that still used the TLS library while the process exits would
// free memory that the library's own cleanup has already freed.
class Connections : public httplib::TaskQueue {
public:
    void enqueue(std::function<void()> serve) override {
        std::lock_guard lock(mutex_);
        all_.remove_if([](const Connection& connection) { return connection.ended; });
        Connection& connection = all_.emplace_back();
        connection.owner = this;
        connection.thread = std::jthread([this, &connection, serve = std::move(serve)] {
            served = &connection;
            serve();
            std::lock_guard ending(mutex_);
            if (connection.socket >= 0) close(connection.socket);
            connection.socket = -1;
            connection.ended = true;
        });
    }
    void shutdown() override {
        {
            std::lock_guard lock(mutex_);
            closing_ = true;
            for (Connection& connection : all_)
                if (connection.socket >= 0) ::shutdown(connection.socket, SHUT_RDWR);
        }
        closes_.notify_all();
        all_.clear();
    }

    // Delays a reply, but ends at once when the server closes. Only for threads that serve a connection.
    static void Wait(double seconds) {
        Connections& all = *served->owner;
        std::unique_lock lock(all.mutex_);
        all.closes_.wait_for(lock, std::chrono::duration<double>(seconds), [&] { return all.closing_; });
    }
    // Closes the connection when a request is too long. The HTTP library limits only bodies that announce
    // their length.
    static void LimitRequest(int isSent, int, int kind, const void* record, size_t, SSL*, void*) {
        if (isSent || kind != SSL3_RT_HEADER) return;
        const auto* header = static_cast<const unsigned char*>(record);
        served->received += size_t(header[3] << 8 | header[4]);
        if (served->received > longestRequest) ::shutdown(served->socket, SHUT_RDWR);
    }
    static void EndRequest() { served->received = 0; }
    static void Begin(const SSL* connection, int event, int) {
        if (!(event & SSL_CB_HANDSHAKE_START) || served->socket >= 0) return;
        Connections& all = *served->owner;
        std::lock_guard lock(all.mutex_);
        // Duplicate the socket: the library closes its own socket without telling this class, and the system
        // could then give the same descriptor to another connection.
        served->socket = dup(SSL_get_fd(connection));
        // `dup` fails when too many connections are open. Without the duplicate, LimitRequest couldn't close
        // this connection.
        if (all.closing_ || served->socket < 0) ::shutdown(SSL_get_fd(connection), SHUT_RDWR);
    }

private:
    struct Connection {
        Connections* owner = nullptr;
        int socket = -1;
        // Bytes of the current request so far.
        size_t received = 0;
        bool ended = false;
        std::jthread thread;
    };

    static thread_local Connection* served;
    std::mutex mutex_;
    std::condition_variable closes_;
    bool closing_ = false;
    std::list<Connection> all_;
};

thread_local Connections::Connection* Connections::served = nullptr;

// Delays each reply by a random time of up to `slowestReply` milliseconds, as a mobile network does.
struct NetworkSettings {
    int slowestReply = 0;
    FIELDS(NetworkSettings, slowestReply)
};

double SecondsOnTheWay() {
    static const auto network = engine::LoadSettings<NetworkSettings>("network");
    std::random_device chance;
    return std::uniform_int_distribution(0, network.slowestReply)(chance) / 1000.0;
}

}

struct HttpsServer::Running {
    std::filesystem::path certificate;
    std::unique_ptr<httplib::SSLServer> server;
    int port = 0;
    std::thread thread;
};

static void Answer(const HttpsServer::Handler& handler, const httplib::Request& request,
                   httplib::Response& response) {
    Connections::EndRequest();
    ServerRequest asked{request.path, request.body, {}, {}};
    for (auto& [name, value] : request.headers) {
        std::string lower = name;
        for (char& c : lower)
            c = char(tolower(c));
        asked.headers[lower] = value;
    }
    for (auto& [name, value] : request.params)
        asked.query[name] = value;
    auto reply = std::make_shared<ServerReply>(handler(asked));
    Connections::Wait(reply->delaySeconds + SecondsOnTheWay());
    response.status = reply->status;
    for (auto& [name, value] : reply->headers)
        response.set_header(name, value);
    if (!reply->cutAfter) {
        response.set_content(std::move(reply->body), reply->type);
        return;
    }
    response.set_content_provider(
        reply->body.size(), reply->type, [reply](size_t offset, size_t, httplib::DataSink& sink) {
            if (offset > 0 || *reply->cutAfter == 0) return false;
            return sink.write(reply->body.data(), std::min(*reply->cutAfter, reply->body.size()));
        });
}

HttpsServer::HttpsServer(std::filesystem::path folder, Handler handler, int port)
    : running_(std::make_unique<Running>()) {
    running_->certificate = folder / "certificate.pem";
    auto key = folder / "key.pem";
    if (!std::filesystem::exists(running_->certificate)) MakeCertificate(running_->certificate, key);
    running_->server = std::make_unique<httplib::SSLServer>(running_->certificate.c_str(), key.c_str());
    httplib::SSLServer& server = *running_->server;
    if (!server.is_valid())
        throw engine::Error("the certificate {} can't be used", running_->certificate.string());
    server.set_tcp_nodelay(true);
    server.set_keep_alive_max_count(1000000);
    server.set_keep_alive_timeout(30);
    // Reject compressed bodies, as a small one could unpack to a thousand times its length.
    server.set_pre_routing_handler([](const httplib::Request& request, httplib::Response& response) {
        if (!request.has_header("Content-Encoding")) return httplib::Server::HandlerResponse::Unhandled;
        response.status = 415;
        return httplib::Server::HandlerResponse::Handled;
    });
    // Without this, the library would set SO_REUSEPORT, which lets two servers share a port.
    server.set_socket_options([](socket_t socket) {
        const int yes = 1;
        setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    server.new_task_queue = [] { return new Connections; };
    SSL_CTX_set_info_callback(server.ssl_context(), &Connections::Begin);
    SSL_CTX_set_msg_callback(server.ssl_context(), &Connections::LimitRequest);
    auto answer = [handler = std::move(handler)](const httplib::Request& request,
                                                 httplib::Response& response) {
        Answer(handler, request, response);
    };
    server.Get(".*", answer);
    server.Post(".*", answer);
    const bool is_free = port != 0 && server.bind_to_port("127.0.0.1", port);
    running_->port = is_free ? port : server.bind_to_any_port("127.0.0.1");
    if (running_->port <= 0) throw engine::Error("the server can't listen: no port is free");
    running_->thread = std::thread([&server] { server.listen_after_bind(); });
    while (!server.is_running())
        std::this_thread::yield();
}

HttpsServer::~HttpsServer() {
    running_->server->stop();
    running_->thread.join();
}

std::string HttpsServer::Url() const { return fmt::format("https://localhost:{}", running_->port); }
std::filesystem::path HttpsServer::Certificate() const { return running_->certificate; }

}
