/*
 * Accepts connections on a thread of its own and serves them strictly one after the other. Each
 * passes through the TLS handshake if there is a certificate, then its request is read whole and
 * stored, and only then does the test's behaviour take over; the socket is closed when that
 * returns. The stored requests are shared with the test's thread and guarded by the mutex.
 */
#include "RawServer.h"

#include <csignal>
#include <stdexcept>

#include <arpa/inet.h>
#include <openssl/ssl.h>
#include <poll.h>
#include <unistd.h>

namespace
{
std::shared_ptr<SSL_CTX> MakeTlsContext(const std::string& name)
{
    const std::shared_ptr<EVP_PKEY> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
    const std::shared_ptr<X509> certificate(X509_new(), X509_free);
    X509_NAME* subject = X509_get_subject_name(certificate.get());
    X509_NAME_add_entry_by_txt(
        subject, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>(name.c_str()), -1, -1, 0);
    // Issuer and subject are the same and the key signs its own certificate, so a client accepts
    // it only if it was told to trust it. Signing comes last, because the signature covers all the
    // fields set before.
    X509_set_issuer_name(certificate.get(), subject);
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
    X509_set_pubkey(certificate.get(), key.get());
    X509_sign(certificate.get(), key.get(), EVP_sha256());

    const std::shared_ptr<SSL_CTX> context(SSL_CTX_new(TLS_server_method()), SSL_CTX_free);
    // The context takes its own references to both, so the local ones may go.
    SSL_CTX_use_certificate(context.get(), certificate.get());
    SSL_CTX_use_PrivateKey(context.get(), key.get());
    return context;
}

bool IsWhole(const std::string& request)
{
    const std::string lengthHeader = "Content-Length: ";
    const std::size_t headEnd = request.find("\r\n\r\n"), length = request.find(lengthHeader);
    if (headEnd == request.npos)
        return false;
    // Without a length no body is expected. With a head that ends at 40 and a length of 7, the
    // request is whole from 40 + 4 + 7 = 51 bytes on.
    return length == request.npos ||
           request.size() >= headEnd + 4 + std::stoul(request.substr(length + lengthHeader.size()));
}

bool ReadRequest(RawServer::Connection& connection)
{
    while (!IsWhole(connection.request))
    {
        char block[4096];
        const long count = connection.tls ? SSL_read(connection.tls, block, sizeof block)
                                          : read(connection.socket, block, sizeof block);
        if (count <= 0)
            return false;
        connection.request.append(block, static_cast<std::size_t>(count));
    }
    return true;
}
}  // namespace

bool RawServer::Connection::Write(std::string_view bytes) const
{
    return (tls ? SSL_write(tls, bytes.data(), static_cast<int>(bytes.size()))
                : write(socket, bytes.data(), bytes.size())) > 0;
}

void RawServer::Connection::Answer(int status, const std::string& body, const std::string& headers) const
{
    Write("HTTP/1.1 " + std::to_string(status) + " Whatever\r\nConnection: close\r\n" + headers +
          "Content-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body);
}

bool RawServer::Connection::WaitForHangUp(int milliseconds) const
{
    // Unread bytes don't end the wait, since only the hang-up is asked for; poll reports errors
    // unasked.
    pollfd watched{socket, POLLRDHUP, 0};
    return poll(&watched, 1, milliseconds) > 0;
}

void RawServer::Connection::ResetOnClose() const
{
    // Lingering for zero seconds turns the later close into a reset instead of an orderly end.
    const linger atOnce{1, 0};
    setsockopt(socket, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
}

RawServer::RawServer(Behaviour behaviour, const std::string& certifiedName)
    : behaviour(std::move(behaviour)), tlsContext(certifiedName.empty() ? nullptr : MakeTlsContext(certifiedName)),
      listener(socket(AF_INET, SOCK_STREAM, 0))
{
    // Otherwise writing to a client that has gone would end the whole process instead of returning
    // an error.
    std::signal(SIGPIPE, SIG_IGN);
    sockaddr_in place{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
    socklen_t size = sizeof place;
    auto* const anyPlace = reinterpret_cast<sockaddr*>(&place);
    // The port is left at 0, so the system picks a free one, and getsockname writes it into place
    // for the address.
    if (bind(listener, anyPlace, size) != 0 || listen(listener, 64) != 0 || getsockname(listener, anyPlace, &size) != 0)
        throw std::runtime_error("Can't listen on loopback");
    _address = (tlsContext ? "https://localhost:" : "http://127.0.0.1:") + std::to_string(ntohs(place.sin_port));
    thread = std::thread(
        [this]
        {
            for (int client; (client = accept(listener, nullptr, nullptr)) >= 0; close(client))
                Serve(client);
        });
}

RawServer::~RawServer()
{
    // Wakes the thread from accept, which then fails and ends the loop. The listener is closed
    // only after the join, while nobody uses its number any more. A behaviour that still waits for
    // its client holds up the join.
    shutdown(listener, SHUT_RDWR);
    thread.join();
    close(listener);
}

void RawServer::Serve(int socket)
{
    const std::shared_ptr<SSL> tls(tlsContext ? SSL_new(tlsContext.get()) : nullptr, SSL_free);
    Connection connection{socket, tls.get()};
    if (tls && (!SSL_set_fd(tls.get(), socket) || SSL_accept(tls.get()) <= 0))
        return;
    if (!ReadRequest(connection))
        return;
    {
        std::lock_guard lock(mutex);
        _requests.push_back(connection.request);
    }
    behaviour(connection);
}

void RawServer::SaveCertificate(const std::filesystem::path& file) const
{
    // Needs a server that was made with a name, as the certificate comes from its TLS context.
    const std::shared_ptr<BIO> output(BIO_new_file(file.c_str(), "w"), BIO_free);
    PEM_write_bio_X509(output.get(), SSL_CTX_get0_certificate(tlsContext.get()));
}

std::vector<std::string> RawServer::requests() const
{
    std::lock_guard lock(mutex);
    return _requests;
}
