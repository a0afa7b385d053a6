/*
 * Checks that HTTP and socket clients talk over TLS only if the certificate is both trusted and
 * made for the host. Each SecureServer generates a certificate and writes it to a temporary file,
 * which a client can be given as its authority. The server takes callers one by one on its own
 * thread, answers a decrypted request with 403 and counts it in talks. A count of zero thus shows
 * that no request, nor the token in it, got through.
 */
#include <arpa/inet.h>
#include <doctest/doctest.h>
#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>

#include "wait.h"
#include "web/http.h"
#include "web/inbox.h"

namespace {

// Signed by itself, for "localhost" only.
struct Certificate {
  EVP_PKEY* key = EVP_EC_gen("P-256");
  X509* x509 = X509_new();
  // The process id keeps test runs that go on side by side from sharing a file.
  std::string file = std::filesystem::temp_directory_path() / ("web_test_" + std::to_string(getpid()) + ".pem");

  Certificate() {
    // Versions count from zero, so 2 means v3, which extensions need.
    X509_set_version(x509, 2);
    ASN1_INTEGER_set(X509_get_serialNumber(x509), 1);
    X509_gmtime_adj(X509_getm_notBefore(x509), -60);
    X509_gmtime_adj(X509_getm_notAfter(x509), 3600);
    X509_set_pubkey(x509, key);
    X509_NAME_add_entry_by_txt(X509_get_subject_name(x509), "CN", MBSTRING_ASC, (const unsigned char*)"test", -1, -1,
                               0);
    // Issuer and subject are the same, as fits a certificate signed with its own key.
    X509_set_issuer_name(x509, X509_get_subject_name(x509));
    X509_EXTENSION* names = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "DNS:localhost");
    X509_add_ext(x509, names, -1);
    X509_EXTENSION_free(names);
    // The signature covers the fields set above, so it has to come after them.
    X509_sign(x509, key, EVP_sha256());
    FILE* out = std::fopen(file.c_str(), "w");
    PEM_write_X509(out, x509);
    std::fclose(out);
  }
  ~Certificate() {
    std::filesystem::remove(file);
    X509_free(x509);
    EVP_PKEY_free(key);
  }
};

// Answers whoever believes its certificate with a refusal, and notes whether anybody talked to it.
struct SecureServer {
  Certificate certificate;
  SSL_CTX* context = SSL_CTX_new(TLS_server_method());
  int listener = socket(AF_INET, SOCK_STREAM, 0);
  int port = 0;
  std::atomic<int> talks = 0;
  std::thread thread;

  SecureServer() {
    // Otherwise a write to a client that has already hung up could end the whole test process.
    std::signal(SIGPIPE, SIG_IGN);
    SSL_CTX_use_certificate(context, certificate.x509);
    SSL_CTX_use_PrivateKey(context, certificate.key);
    // The port stays 0, so the system picks a free one, which getsockname reads back.
    sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof address;
    bind(listener, reinterpret_cast<sockaddr*>(&address), size);
    listen(listener, 8);
    getsockname(listener, reinterpret_cast<sockaddr*>(&address), &size);
    port = ntohs(address.sin_port);
    thread = std::thread([this] {
      // The loop closes each caller after Refuse and ends when accept fails, which the shutdown in
      // the destructor brings about.
      for (int caller; (caller = accept(listener, nullptr, nullptr)) >= 0; close(caller)) Refuse(caller);
    });
  }
  ~SecureServer() {
    // Wakes the thread from accept. Listener and context may go only after the join, since the
    // thread uses both.
    shutdown(listener, SHUT_RDWR);
    thread.join();
    close(listener);
    SSL_CTX_free(context);
  }
  void Refuse(int caller) {
    SSL* tls = SSL_new(context);
    SSL_set_fd(tls, caller);
    char request[4096];
    // A client that rejects the certificate never sends a request, so only one that was really
    // sent and decrypted is counted.
    if (SSL_accept(tls) == 1 && SSL_read(tls, request, sizeof request) > 0) {
      ++talks;
      std::string_view answer = "HTTP/1.1 403 No\r\nContent-Length: 0\r\nConnection: close\r\n\r\n";
      SSL_write(tls, answer.data(), static_cast<int>(answer.size()));
      SSL_shutdown(tls);
    }
    SSL_free(tls);
  }
  std::string At(const std::string& host) const {
    // Starts with the "s" that turns the caller's "http" or "ws" into https or wss.
    return "s://" + host + ":" + std::to_string(port) + "/?token=secret";
  }
};

int StatusOver(const std::string& url, const web::Trust& trust) {
  web::HttpClient client(trust);
  std::optional<web::HttpAnswer> got;
  client.Send({url}, [&](const web::HttpAnswer& answer) { got = answer; });
  Wait([&] { return client.Poll(), got.has_value(); });
  // -1 means that nothing came in time, while a failed connection does bring an answer, with
  // status 0.
  return got ? got->status : -1;
}

std::string EndOver(const std::string& url, const web::Trust& trust) {
  auto inbox = std::make_shared<web::SocketInbox>();
  web::Socket socket(url, inbox, trust);
  Wait([&] { return inbox->End().has_value(); });
  return inbox->End().value_or(web::SocketEnd{}).error;
}

}  // namespace

TEST_CASE("nothing is said to a server whose certificate is strange or made for another host") {
  SecureServer server;
  web::Trust trust{.authorities = server.certificate.file};
  CHECK(StatusOver("http" + server.At("localhost"), {}) == 0);
  CHECK(StatusOver("http" + server.At("127.0.0.1"), trust) == 0);
  for (const std::string& error :
       {EndOver("ws" + server.At("localhost"), {}), EndOver("ws" + server.At("127.0.0.1"), trust)}) {
    CHECK(error.find("certificate verify failed") != std::string::npos);
    CHECK(error.find("secret") == std::string::npos);
  }
  CHECK(server.talks == 0);

  // With trust and the right name the same server is reached, so the failures above were due to
  // the certificate.
  CHECK(StatusOver("http" + server.At("localhost"), trust) == 403);
  CHECK(EndOver("ws" + server.At("localhost"), trust) == "refused by the server (403)");
}
