import type { fn_QCParser } from './codecs/fn_QCParser';
import type { fn_MostActiveRequest } from './records/fn_MostActiveRequest';
import {
  handler,
  HandleBestFiveRequest,
  HandleLTPTouchLineRequest,
  HandleMoreIndicesInfoRequest,
  HandleTouchLineRequest,
  type Sender,
} from './subscriptionHandlers';

/** A handler that sends one message as the codec builds it. */
export function sends<Codec extends fn_QCParser, Request>(
  name: string,
  build: (codec: Codec, request: Request) => string | undefined,
) {
  return handler(
    (request: Request, channel: Sender<Codec>): void => channel.SendMessage(build(channel.QCParser, request)),
    name,
  );
}

/**
 * What every channel has in common: the handlers that turn a screen's request into messages. A handler takes
 * the request and the channel to send on.
 */
export abstract class fn_Comm {
  SocketChannelId = '';
  IsSocketConnected = false;
  abstract readonly QCParser: fn_QCParser;

  readonly HandleTouchLineRequest = HandleTouchLineRequest;
  readonly HandleLTPTouchLineRequest = HandleLTPTouchLineRequest;
  readonly HandleMoreIndicesInfoRequest = HandleMoreIndicesInfoRequest;
  readonly HandleBestFiveRequest = HandleBestFiveRequest;
  readonly HandleMostActiveRequest = sends(
    'HandleMostActiveRequest',
    (codec, request: fn_MostActiveRequest) => codec.CreateMostActiveRequest(request),
  );
  readonly HandleAppSuspendRequest = sends('HandleAppSuspendRequest', (codec) =>
    codec.CreateAppSuspendRequest(),
  );
  readonly HandleAppResumeRequest = sends('HandleAppResumeRequest', (codec) =>
    codec.CreateAppResumeRequest(),
  );

  /** Nothing is sent when the codec could not build the message. */
  abstract SendMessage(message: string | undefined): void;
}
